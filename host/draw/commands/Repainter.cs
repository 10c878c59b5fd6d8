using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Brings a frame to the window by painting only the cells that changed. The ground has a sheet of its own: whatever moves over it
/// begins with a copy, the cheapest way to fill pixels. So has what rests behind something large that moves, for as long as it does.
/// </summary>
sealed class Repainter(IGraphicsDevice easel) : IDisposable
{
    /// <summary>A slow glide moves by a pixel only every few frames.</summary>
    const int FramesToRest = 8;

    const int FramesToDropSheet = 120;

    /// <summary>Of the view. Those who have stopped or gone on leave stale cells behind, until these are too many.</summary>
    const float MostStirring = .3f;

    readonly CommandRenderer brush = new(easel);
    readonly List<(SKRectI From, SKRectI To)> copies = [];
    readonly MotionDetector stillness = new();
    CachedSurface? ground, still, whole;
    int stillUnusedFor;
    SKSizeI size;
    SKPointI? corner;
    bool isAwaited;
    int slidesFor;

    /// <summary>How many pixels the last frame painted above the ground.</summary>
    public long PaintedPixels { get; private set; }

    /// <param name="isHalfResolution">The world is painted at half its size and stretched: while it zooms, no cell stays and no eye is sharp.</param>
    public void Show(DrawCommands strokes, bool isHalfResolution)
    {
        if (isAwaited)
        {
            isAwaited = false;
            brush.RenderAll(easel.Window, strokes);
            return;
        }
        Fit(strokes.View.Size);
        PaintedPixels = 0;
        slidesFor = corner is { } before && before != strokes.View.Location ? FramesToRest : Math.Max(0, slidesFor - 1);
        corner = strokes.View.Location;
        if (ground == null || whole == null) brush.RenderAll(easel.Window, strokes);
        else if (isHalfResolution) ShowRoughly(strokes, ground);
        else ShowChanges(strokes, ground, whole);
    }

    void ShowChanges(DrawCommands strokes, CachedSurface ground, CachedSurface whole)
    {
        ground.Compare(strokes.View, strokes.Ground, null);
        Renew(ground, strokes, strokes.Ground, null);
        // PERF: while the view slides, what is fixed to the screen stays off the sheet, or the world below it would be painted in every frame.
        var kept = slidesFor > 0 ? strokes.WorldAboveGround : strokes.AboveGround;
        int resting = stillness.CountResting(kept, strokes.View);
        if (StillSheet(isWanted: resting > 0 && resting < kept.Length) is { } still) RenewBefore(still, ground, whole, strokes, kept[..resting], kept[resting..]);
        else
        {
            whole.Compare(strokes.View, kept, ground);
            PaintedPixels = Renew(whole, strokes, kept, ground);
        }
        foreach (var piece in whole.SplitAtEdges(strokes.View))
            copies.Add((whole.ToSurface(piece), SKRectI.Create(piece.Location - new SKSizeI(strokes.View.Location), piece.Size)));
        Copy(whole, null);
        PaintOnWindow(strokes, strokes.AboveGround[kept.Length..]);
    }

    /// <summary>
    /// Something large moves before what rests. PERF: the few that stir behind it, such as people in the town, are painted on the whole
    /// sheet alone: a copy waits until its source is painted, so that one must not change in every frame.
    /// </summary>
    void RenewBefore(CachedSurface still, CachedSurface ground, CachedSurface whole, DrawCommands strokes, ReadOnlySpan<DrawCommand> behind, ReadOnlySpan<DrawCommand> before)
    {
        still.Compare(strokes.View, behind, ground);
        if (still.StaleShare > MostStirring) Renew(still, strokes, behind, ground);
        whole.Compare(strokes.View, before, still);
        List<SKRectI> changed = whole.FindStaleAreas(), stirring = still.FindAreasStaleOnBoth(whole);
        Copy(still, whole, changed);
        Copy(ground, whole, stirring);
        Paint(whole, stirring, strokes, behind);
        Paint(whole, changed, strokes, before);
        PaintedPixels = whole.MarkPainted();
    }

    /// <summary>It takes as much memory as the window: it goes when nothing large has moved for a while.</summary>
    CachedSurface? StillSheet(bool isWanted)
    {
        stillUnusedFor = isWanted ? 0 : stillUnusedFor + 1;
        if (isWanted) return still ??= NewSheet();
        if (stillUnusedFor == FramesToDropSheet) Drop(ref still);
        return null;
    }

    long Renew(CachedSurface sheet, DrawCommands strokes, ReadOnlySpan<DrawCommand> part, CachedSurface? below)
    {
        var stale = sheet.FindStaleAreas();
        if (below != null) Copy(below, sheet, stale);
        Paint(sheet, stale, strokes, part, clears: below == null);
        return sheet.MarkPainted();
    }

    void PaintOnWindow(DrawCommands strokes, ReadOnlySpan<DrawCommand> part)
    {
        if (part.IsEmpty) return;
        brush.Render(easel.Window, strokes, part, strokes.View, Matrix3x2.CreateTranslation(-strokes.View.Left, -strokes.View.Top), clears: false);
    }

    void Paint(CachedSurface sheet, List<SKRectI> areas, DrawCommands strokes, ReadOnlySpan<DrawCommand> part, bool clears = false)
    {
        foreach (var area in areas)
        {
            var place = sheet.ToSurface(area);
            brush.Render(sheet.Pixels.Canvas, strokes, part, area, Matrix3x2.CreateTranslation(place.Left - area.Left, place.Top - area.Top), clears);
        }
    }

    void ShowRoughly(DrawCommands strokes, CachedSurface spare)
    {
        var view = strokes.View;
        var toWindow = Matrix3x2.CreateTranslation(-view.Left, -view.Top);
        var half = SKRectI.Create((view.Width + 1) / 2, (view.Height + 1) / 2);
        // Smoothing reads a pixel beyond the edge.
        var area = SKRectI.Create(view.Left, view.Top, half.Width * 2 + 2, half.Height * 2 + 2);
        spare.Invalidate();
        brush.Render(spare.Pixels.Canvas, strokes, strokes.World, area, toWindow * Matrix3x2.CreateScale(.5f), clears: true);
        copies.Add((half, SKRectI.Create(half.Width * 2, half.Height * 2)));
        Copy(spare, null);
        PaintOnWindow(strokes, strokes.OnScreen);
    }

    void Copy(CachedSurface from, CachedSurface to, List<SKRectI> areas)
    {
        foreach (var area in areas) copies.Add((from.ToSurface(area), to.ToSurface(area)));
        Copy(from, to);
    }

    void Copy(CachedSurface from, CachedSurface? to)
    {
        if (copies.Count > 0) easel.Copy(from.Pixels, to?.Pixels, CollectionsMarshal.AsSpan(copies));
        copies.Clear();
    }

    /// <summary>PERF: a driver makes its programs when they are first needed, up to a tenth of a second each: not amid a large combo.</summary>
    public void WarmUpShaders(PicturePage page)
    {
        if (ground == null) return;
        using var scrap = easel.NewSurface(new(Cells.Side, Cells.Side));
        if (scrap != null) ShaderWarmUp.DrawAllKinds(brush, scrap.Canvas, page);
    }

    /// <summary>PERF: before a first picture that a player waits for. Played on the window itself, which that picture covers; the sheets come with the second.</summary>
    public void WarmUpShaders()
    {
        isAwaited = true;
        using var pixels = new SKBitmap(Cells.Side, Cells.Side);
        pixels.Erase(SKColors.White);
        var page = new PicturePage(() => SKImage.FromBitmap(pixels));
        ShaderWarmUp.DrawPicture(brush, easel.Window, page);
        page.Release();
    }

    /// <summary>The next frame is painted whole.</summary>
    public void RepaintAll()
    {
        ground?.Invalidate();
        still?.Invalidate();
        whole?.Invalidate();
    }

    void Fit(SKSizeI window)
    {
        if (window == size) return;
        size = window;
        DropSheets();
        (ground, whole) = (NewSheet(), NewSheet());
    }

    CachedSurface? NewSheet()
    {
        var cells = Cells.Around(SKRectI.Create(size.Width + Cells.Side, size.Height + Cells.Side));
        return easel.NewSurface(Cells.ToPixels(cells).Size) is { } pixels ? new(pixels, cells.Width, cells.Height) : null;
    }

    void DropSheets()
    {
        Drop(ref ground);
        Drop(ref still);
        Drop(ref whole);
    }

    static void Drop(ref CachedSurface? sheet)
    {
        sheet?.Dispose();
        sheet = null;
    }

    public void Dispose()
    {
        DropSheets();
        brush.Dispose();
    }
}
