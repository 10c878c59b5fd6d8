using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Shows frames in a window, and draws only the stale <see cref="Cells"/>: those in which something has changed. For this it keeps three
/// surfaces:
/// <list type="bullet">
/// <item>The ground surface hardly ever changes. When something moves over it, its pixels are copied, which is fast.</item>
/// <item>The frame surface contains the ground and what lies over it, as it was last shown.</item>
/// <item>The backdrop surface exists only while something large is moving. It contains everything behind the moving thing.</item>
/// </list>
/// </summary>
sealed class Repainter(IGraphicsDevice device) : IDisposable
{
    /// <summary>
    /// For how many frames the view counts as dragged after its last movement. A slow movement changes the pixels only every few frames.
    /// </summary>
    const int FramesToRest = 8;

    const int FramesToDropBackdrop = 120;

    /// <summary>
    /// The backdrop is drawn again when a larger share of it is stale. Small things that have moved behind the large one leave stale cells
    /// on it.
    /// </summary>
    const float MaxStaleShareOfBackdrop = .3f;

    readonly CommandRenderer renderer = new(device);
    readonly List<(SKRectI From, SKRectI To)> areasToCopy = [];
    readonly MotionDetector motionDetector = new();

    /// <summary>Null if the device can't copy between surfaces.</summary>
    CachedSurface? groundSurface, frameSurface;
    CachedSurface? backdropSurface;
    int framesWithoutBackdrop;
    SKSizeI windowSize;
    SKPointI? viewCorner;
    int framesUntilViewRests;

    /// <summary>True from <see cref="PrepareFirstFrame"/> until the first frame is shown.</summary>
    bool isFirstFrame;

    /// <summary>How many pixels above the ground were drawn for the last frame.</summary>
    public long PaintedPixels { get; private set; }

    /// <summary>
    /// PERF: makes the graphics driver compile the shaders that the first frame will need. For this a white square is drawn in the window,
    /// which the first frame will cover.
    /// </summary>
    public void PrepareFirstFrame()
    {
        isFirstFrame = true;  // makes Show draw the next frame in the quickest way
        using var pixels = new SKBitmap(Cells.Side, Cells.Side);
        pixels.Erase(SKColors.White);
        var page = new PicturePage(() => SKImage.FromBitmap(pixels));
        ShaderWarmUp.ForPictures(renderer, device.Window, page);
        page.Release();
    }

    /// <summary>Shows a frame in the window.</summary>
    /// <param name="isHalfResolution">Whether the world is drawn at half its resolution. This is faster while the view is zoomed.</param>
    public void Show(DrawCommands commands, bool isHalfResolution)
    {
        if (isFirstFrame)
        {
            isFirstFrame = false;
            renderer.RenderAll(device.Window, commands);  // doesn't wait for FitToWindow, because the player is waiting
            return;
        }
        FitToWindow(commands.View.Size);
        PaintedPixels = 0;

        // ShowChanges needs to know whether the player is dragging the map.
        var newCorner = commands.View.Location;
        bool hasViewMoved = viewCorner != null && viewCorner != newCorner;
        framesUntilViewRests = hasViewMoved ? FramesToRest : Math.Max(0, framesUntilViewRests - 1);
        viewCorner = newCorner;

        // Some devices can't copy between surfaces, so they have none.
        if (groundSurface == null || frameSurface == null) renderer.RenderAll(device.Window, commands);
        else if (isHalfResolution) ShowHalfResolution(commands, groundSurface);
        else ShowChanges(commands, groundSurface, frameSurface);
    }

    /// <summary>Shows a frame in the window. Only what has changed since the last frame is drawn.</summary>
    void ShowChanges(DrawCommands commands, CachedSurface ground, CachedSurface frame)
    {
        // The ground is what lies behind everything else and hardly ever changes, such as the land of the map.
        DrawChanges(ground, commands, commands.Ground, below: null);

        // While the player drags the map, the map moves, but the buttons don't. So the frame surface then contains only the map, and the
        // buttons are drawn directly in the window.
        bool isMapDragged = framesUntilViewRests > 0;
        var onFrameSurface = isMapDragged ? commands.ThingsOnMap : commands.AllAboveGround;
        PaintedPixels = DrawChangesAboveGround(ground, frame, commands, onFrameSurface);
        CopyToWindow(frame, commands.View);
        if (isMapDragged) DrawInWindow(commands, commands.ButtonsAndDialogs);
    }

    /// <summary>Draws everything above the ground that has changed since the last frame.</summary>
    /// <returns>How many pixels were drawn.</returns>
    long DrawChangesAboveGround(CachedSurface ground, CachedSurface frame, DrawCommands commands, ReadOnlySpan<DrawCommand> aboveGround)
    {
        int firstMovingIndex = motionDetector.FindLargeMotion(aboveGround, commands.View);  // aboveGround.Length if nothing large moves
        var behind = aboveGround[..firstMovingIndex];
        var moving = aboveGround[firstMovingIndex..];  // the large moving thing, and everything in front of it

        bool isMovingInFront = !moving.IsEmpty && !behind.IsEmpty;
        if (isMovingInFront)
        {
            // PERF: the backdrop keeps a picture of the things behind, so that they aren't drawn again in each frame.
            var backdrop = GetOrMakeBackdrop();  // null if there is too little memory
            if (backdrop != null) return DrawLargeMotion(backdrop, ground, frame, commands, behind, moving);
        }
        else DropUnusedBackdrop();
        return DrawChanges(frame, commands, aboveGround, below: ground);
    }

    /// <summary>
    /// Draws a frame in which something large moves in front of other things. PERF: small things that move behind it, such as people in the
    /// town, are drawn only on the frame surface. If the backdrop changed in every frame, each copy from it would have to wait until it is
    /// drawn.
    /// </summary>
    /// <returns>How many pixels were drawn.</returns>
    long DrawLargeMotion(
        CachedSurface backdrop, CachedSurface ground, CachedSurface frame, DrawCommands commands,
        ReadOnlySpan<DrawCommand> behind, ReadOnlySpan<DrawCommand> moving)
    {
        backdrop.MarkStaleCells(commands.View, behind, ground);
        if (backdrop.StaleShare > MaxStaleShareOfBackdrop) DrawStaleAreas(backdrop, commands, behind, ground);
        frame.MarkStaleCells(commands.View, moving, backdrop);
        var stale = frame.FindStaleAreas();
        var staleOnBoth = backdrop.FindAreasStaleOnBoth(frame);
        Copy(backdrop, frame, stale);

        // Where the backdrop is stale too, the things behind are drawn again.
        Copy(ground, frame, staleOnBoth);
        Draw(frame, staleOnBoth, commands, behind);
        Draw(frame, stale, commands, moving);
        return frame.MarkAsDrawn();
    }

    /// <summary>Returns the surface for the things behind a large moving one. Null if there is too little memory.</summary>
    CachedSurface? GetOrMakeBackdrop()
    {
        framesWithoutBackdrop = 0;
        return backdropSurface ??= NewSurface();
    }

    /// <summary>
    /// Called in each frame that doesn't need the backdrop. Frees its memory when it hasn't been used for a while, because it is as large
    /// as the window.
    /// </summary>
    void DropUnusedBackdrop()
    {
        framesWithoutBackdrop++;
        if (framesWithoutBackdrop == FramesToDropBackdrop) Drop(ref backdropSurface);
    }

    /// <summary>Finds out which areas of a surface are stale, and draws them.</summary>
    /// <returns>How many pixels were drawn.</returns>
    long DrawChanges(CachedSurface surface, DrawCommands commands, ReadOnlySpan<DrawCommand> part, CachedSurface? below)
    {
        surface.MarkStaleCells(commands.View, part, below);
        return DrawStaleAreas(surface, commands, part, below);
    }

    /// <summary>Draws the stale areas of a surface.</summary>
    /// <param name="below">The surface from which these areas are copied first. If null, they are filled with black.</param>
    /// <returns>How many pixels were drawn.</returns>
    long DrawStaleAreas(CachedSurface surface, DrawCommands commands, ReadOnlySpan<DrawCommand> part, CachedSurface? below)
    {
        var stale = surface.FindStaleAreas();
        if (below != null) Copy(below, surface, stale);
        Draw(surface, stale, commands, part, clears: below == null);
        return surface.MarkAsDrawn();
    }

    /// <summary>Draws a part of the frame's commands on a surface, only inside these areas.</summary>
    /// <param name="clears">Whether the areas are filled with black first.</param>
    void Draw(CachedSurface surface, List<SKRectI> areas, DrawCommands commands, ReadOnlySpan<DrawCommand> part, bool clears = false)
    {
        foreach (var area in areas)
        {
            var areaOnSurface = surface.ToSurface(area);
            var shift = Matrix3x2.CreateTranslation(areaOnSurface.Left - area.Left, areaOnSurface.Top - area.Top);
            renderer.Render(surface.Pixels.Canvas, commands, part, area, shift, clears);
        }
    }

    /// <summary>Draws the world at half its resolution, and stretches it to the size of the window.</summary>
    /// <param name="spare">The surface on which the small picture is drawn. Its pixels are lost.</param>
    void ShowHalfResolution(DrawCommands commands, CachedSurface spare)
    {
        var view = commands.View;
        var toWindow = Matrix3x2.CreateTranslation(-view.Left, -view.Top);
        var smallPicture = SKRectI.Create((view.Width + 1) / 2, (view.Height + 1) / 2);  // rounded up
        var stretchedPicture = SKRectI.Create(smallPicture.Width * 2, smallPicture.Height * 2);
        // Stretching also reads the pixels next to the small picture's edge, so a little more of the world is drawn.
        const int ExtraPixels = 2;
        var areaInWorld = SKRectI.Create(
            view.Left, view.Top, stretchedPicture.Width + ExtraPixels, stretchedPicture.Height + ExtraPixels);
        spare.Invalidate();
        renderer.Render(
            spare.Pixels.Canvas, commands, commands.World, areaInWorld, toWindow * Matrix3x2.CreateScale(.5f), clears: true);
        areasToCopy.Add((smallPicture, stretchedPicture));
        CopyListedAreas(spare, to: null);  // null is the window
        DrawInWindow(commands, commands.FixedToScreen);  // the buttons and dialogs, in full resolution
    }

    void DrawInWindow(DrawCommands commands, ReadOnlySpan<DrawCommand> part)
    {
        if (part.IsEmpty) return;
        var view = commands.View;
        renderer.Render(device.Window, commands, part, view, Matrix3x2.CreateTranslation(-view.Left, -view.Top), clears: false);
    }

    void CopyToWindow(CachedSurface frame, SKRectI view)
    {
        // The surface wraps around at its edges, so the view may lie on it in several pieces.
        foreach (var piece in frame.SplitAtEdges(view))
        {
            var inWindow = SKRectI.Create(piece.Location - new SKSizeI(view.Location), piece.Size);
            areasToCopy.Add((frame.ToSurface(piece), inWindow));
        }
        CopyListedAreas(frame, to: null);  // null is the window
    }

    void Copy(CachedSurface from, CachedSurface to, List<SKRectI> areas)
    {
        foreach (var area in areas) areasToCopy.Add((from.ToSurface(area), to.ToSurface(area)));
        CopyListedAreas(from, to);
    }

    /// <summary>Copies the areas in <see cref="areasToCopy"/>, and clears that list.</summary>
    /// <param name="to">Null for the window.</param>
    void CopyListedAreas(CachedSurface from, CachedSurface? to)
    {
        if (areasToCopy.Count > 0) device.Copy(from.Pixels, to?.Pixels, CollectionsMarshal.AsSpan(areasToCopy));
        areasToCopy.Clear();
    }

    /// <summary>
    /// PERF: makes the graphics driver compile the shaders of particle effects. It would do so when they are first needed. That takes up to
    /// a tenth of a second each, and would delay frames in the middle of the play.
    /// </summary>
    /// <param name="samplePage">Any page that is on the graphics card.</param>
    public void WarmUpEffectShaders(PicturePage samplePage)
    {
        if (groundSurface == null) return;
        using var scrap = device.NewSurface(new(Cells.Side, Cells.Side));
        if (scrap != null) ShaderWarmUp.ForEffects(renderer, scrap.Canvas, samplePage);
    }

    /// <summary>Makes the next frame be drawn as a whole.</summary>
    public void RepaintAll()
    {
        groundSurface?.Invalidate();
        backdropSurface?.Invalidate();
        frameSurface?.Invalidate();
    }

    /// <summary>Makes new surfaces if the size of the window has changed.</summary>
    void FitToWindow(SKSizeI size)
    {
        if (size == windowSize) return;
        windowSize = size;
        DropSurfaces();
        groundSurface = NewSurface();
        frameSurface = NewSurface();
    }

    /// <summary>Returns null if the device can't copy between surfaces, or has too little memory.</summary>
    CachedSurface? NewSurface()
    {
        var cells = Cells.Around(SKRectI.Create(windowSize.Width + Cells.Side, windowSize.Height + Cells.Side));
        var pixels = device.NewSurface(Cells.ToPixels(cells).Size);
        return pixels == null ? null : new(pixels, cells.Width, cells.Height);
    }

    void DropSurfaces()
    {
        Drop(ref groundSurface);
        Drop(ref backdropSurface);
        Drop(ref frameSurface);
    }

    static void Drop(ref CachedSurface? surface)
    {
        surface?.Dispose();
        surface = null;
    }

    public void Dispose()
    {
        DropSurfaces();
        renderer.Dispose();
    }
}
