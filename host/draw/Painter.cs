using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>The only way to the screen: game code never holds a native drawing object.</summary>
public sealed class Painter : IDisposable
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    readonly SKPaint paint = new() { IsAntialias = true }, plain = new() { BlendMode = SKBlendMode.Src };
    readonly ColourFilters filters = new();

    // Around the origin, one unit wide on each side.
    readonly SKShader softRound = SKShader.CreateRadialGradient(default, 1, [SKColors.White, SKColors.White, SKColors.Transparent], [0, .72f, 1], SKShaderTileMode.Clamp);
    SKBlendMode over = SKBlendMode.SrcOver;
    SKCanvas canvas = null!;
    SKCanvas? outer;
    SKSurface? apart;
    readonly HashSet<PicturePage> usedApart = [];
    Matrix3x2 place;
    float alpha;
    SKColor tint;

    internal void Begin(SKCanvas onto) => canvas = onto;

    /// <summary>What is painted until <see cref="EndApart"/> becomes a picture of its own, as large as the view and without gaps.</summary>
    internal void BeginApart()
    {
        outer = canvas;
        var size = new SKImageInfo((int)Size.X, (int)Size.Y, SKColorType.Rgba8888, SKAlphaType.Opaque);
        apart = IsOnCard ? SKSurface.Create(canvas.Context!, false, size, Snapshot.PixelLayout) : SKSurface.Create(size, Snapshot.PixelLayout);
        canvas = apart!.Canvas;
        canvas.Clear(SKColors.Black);
    }

    internal PaintedView EndApart()
    {
        var view = new PaintedView(apart!.Snapshot(), [.. usedApart]);
        usedApart.Clear();
        apart.Dispose();
        (apart, canvas) = (null, outer!);
        return view;
    }

    /// <summary>Draws what was painted apart.</summary>
    internal void Fill(PaintedView view)
    {
        canvas.ResetMatrix();
        canvas.DrawImage(view.Picture, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), plain);
        foreach (var page in view.Pages) page.LastDrawn = Now;
    }

    /// <summary>What is painted next stands there.</summary>
    internal void Stand(in Matrix3x2 at, float withAlpha, SKColor withTint)
    {
        place = at;
        alpha = withAlpha;
        tint = withTint;
    }

    /// <summary>Draws a picture whose upper left corner lies at the origin of <paramref name="at"/>.</summary>
    /// <param name="at">From picture pixels to the pixels of what is painted.</param>
    /// <param name="tint">Multiplied with the picture's colours.</param>
    /// <param name="glows">Adds its light instead of covering.</param>
    /// <param name="wash">Covers the picture's colours, as strongly as its alpha says: a flash of white.</param>
    public void Picture(Picture picture, in Matrix3x2 at, SKColor tint, float alpha = 1, bool glows = false, SKColor wash = default)
    {
        Image(picture, picture.Place, picture.Place, at, tint, alpha, glows, wash);
    }

    /// <summary>Draws a part of a picture, given in its pixels; the part's upper left corner lies at the origin of <paramref name="at"/>.</summary>
    public void PartOf(Picture picture, SKRect part, in Matrix3x2 at, SKColor wash = default)
    {
        var shown = SKRect.Intersect(part, picture.Place);
        if (shown.IsEmpty) return;
        var target = shown;
        target.Offset(-part.Left, -part.Top);
        Image(picture, shown, target, at, SKColors.White, 1, false, wash);
    }

    /// <summary>Draws pictures around the origin, but only what lies within ovals with soft edges.</summary>
    public void Within(IReadOnlyList<SKRect> ovals, IReadOnlyList<Picture> pictures)
    {
        var area = ovals[0];
        foreach (var oval in ovals) area = SKRect.Union(area, oval);
        int before = Save();
        Cut(area);
        SaveAsOne(1);
        paint.Shader = softRound;
        paint.Color = SKColors.White;
        foreach (var oval in ovals)
        {
            canvas.SetMatrix(ToSkia(Matrix3x2.CreateScale(oval.Width / 2, oval.Height / 2) * Matrix3x2.CreateTranslation(oval.MidX, oval.MidY) * place));
            canvas.DrawCircle(0, 0, 1, paint);
        }
        paint.Shader = null;
        over = SKBlendMode.SrcATop;
        foreach (var picture in pictures) Picture(picture, Matrix3x2.CreateTranslation(-picture.Anchor), SKColors.White);
        over = SKBlendMode.SrcOver;
        Restore(before);
        Reach = ToScreen(area);
    }

    /// <summary>Fills an area with a panel, button or ribbon: its ends keep their shape.</summary>
    public void Stretched(Picture picture, SKRect area, SKColor tint)
    {
        if (picture.Stretch is not { } stretch) throw new InvalidOperationException($"'{picture.Name}' does not stretch: name its fixed ends in content/pictures/stretch.txt.");
        float scale = stretch.ScaleFor(area.Height);
        float pixels = scale * ScaleOf(place);
        var stored = picture.For(pixels, MostDensity);
        float density = stored.Density;

        // In stored pixels, where the fixed ends are as large as on the page.
        canvas.SetMatrix(ToSkia(Matrix3x2.CreateScale(scale / density) * place));
        var target = stretch.Around(area, picture, scale);
        target = new(target.Left * density / scale, target.Top * density / scale, target.Right * density / scale, target.Bottom * density / scale);
        paint.Color = SKColors.White.WithAlpha(ToByte(alpha * this.tint.Alpha * tint.Alpha / (255 * 255f)));
        paint.ColorFilter = filters.Of(Multiply(this.tint, tint), default);
        canvas.DrawImageLattice(PixelsOf(stored.Page), picture.LatticeOf(stored), target, SKFilterMode.Linear, paint);
        paint.ColorFilter = null;
    }

    void Image(Picture picture, SKRect from, in SKRect target, in Matrix3x2 at, SKColor own, float ownAlpha, bool glows, SKColor wash)
    {
        float strength = alpha * ownAlpha * tint.Alpha * own.Alpha / (255 * 255f);
        var whole = at * place;
        if (strength <= .002f || IsOutside(target, whole)) return;
        var stored = picture.For(ScaleOf(whole), MostDensity);
        float density = stored.Density, left = stored.Source.Left, top = stored.Source.Top;
        from.Offset(-picture.Place.Left, -picture.Place.Top);
        var source = new SKRect(left + from.Left * density, top + from.Top * density, left + from.Right * density, top + from.Bottom * density);
        canvas.SetMatrix(ToSkia(whole));
        paint.Color = SKColors.White.WithAlpha(ToByte(strength));
        paint.ColorFilter = filters.Of(Multiply(tint, own), wash);
        paint.BlendMode = glows ? SKBlendMode.Plus : over;
        canvas.DrawImage(PixelsOf(stored.Page), source, target, Smooth, paint);
        paint.ColorFilter = null;
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>The large set is worth its memory only where the window is higher than the pictures were made for.</summary>
    float MostDensity => Size.Y > 1200 ? 2 : 1;

    static float ScaleOf(in Matrix3x2 m) => MathF.Sqrt(Math.Abs(m.GetDeterminant()));

    bool IsOutside(in SKRect target, in Matrix3x2 whole)
    {
        var middle = Vector2.Transform(new(target.MidX, target.MidY), whole);
        float halfWidth = target.Width / 2, halfHeight = target.Height / 2;
        float across = Math.Abs(whole.M11) * halfWidth + Math.Abs(whole.M21) * halfHeight;
        float down = Math.Abs(whole.M12) * halfWidth + Math.Abs(whole.M22) * halfHeight;
        if (middle.X + across < 0 || middle.Y + down < 0 || middle.X - across > Size.X || middle.Y - down > Size.Y) return true;
        var area = new SKRect(middle.X - across, middle.Y - down, middle.X + across, middle.Y + down);
        Reach = Reach.IsEmpty ? area : SKRect.Union(Reach, area);
        return false;
    }

    /// <summary>Around all pictures that were drawn since it was last emptied, in pixels of the screen.</summary>
    internal SKRect Reach { get; set; }

    /// <summary>Where the screen belongs to a graphics card: brings pixels there.</summary>
    internal Func<SKImage, SKImage>? Upload { get; set; }
    internal bool IsOnCard => Upload != null;

    /// <summary>Seconds of the run.</summary>
    internal double Now { get; set; }

    SKImage PixelsOf(PicturePage page)
    {
        if (apart != null) usedApart.Add(page);
        return Upload == null ? page.Image : page.OnCard(Upload, Now);
    }

    /// <summary>The pixels of the screen, for what can tell that it lies outside.</summary>
    internal Vector2 Size { get; set; }

    /// <summary>Draws words; with an edge only their outline, that wide on each side.</summary>
    internal void Words(TextLayout words, Vector2 corner, float scale, SKColor colour, float edge = 0)
    {
        canvas.SetMatrix(ToSkia(Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(corner) * place));
        if (edge > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = edge * 2 / scale;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        foreach (var (blob, own) in words.Blobs)
        {
            paint.Color = Shade(edge > 0 ? colour : own ?? colour);
            canvas.DrawText(blob, 0, 0, paint);
        }
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>A plain area with round corners. What has light and depth is a picture.</summary>
    public void Area(SKRect area, SKColor colour, float round = 0)
    {
        canvas.SetMatrix(ToSkia(place));
        paint.Color = Shade(colour);
        if (round > 0) canvas.DrawRoundRect(area, round, round, paint);
        else canvas.DrawRect(area, paint);
    }

    /// <summary>Covers the whole view but for the holes. One path with holes costs half of a layer that is cut open.</summary>
    public void Sheet(SKColor colour, List<(SKRect Area, float Round)> holes)
    {
        paint.Color = Shade(colour);
        canvas.ResetMatrix();
        if (holes.Count == 0)
        {
            canvas.DrawRect(0, 0, Size.X, Size.Y, paint);
            return;
        }
        using var path = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        path.AddRect(SKRect.Create(Size.X, Size.Y));
        foreach (var (area, round) in holes)
            path.AddRoundRect(ToScreen(area), round * Scale, round * Scale);
        using var sheet = path.Detach();
        canvas.DrawPath(sheet, paint);
    }

    /// <summary>Covers the whole view but for what lies within the shapes.</summary>
    public void Sheet(SKColor colour, IReadOnlyList<Shape> holes)
    {
        paint.Color = Shade(colour);
        canvas.ResetMatrix();
        using var path = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        path.AddRect(SKRect.Create(Size.X, Size.Y));
        var matrix = ToSkia(place);
        foreach (var hole in holes) path.AddPath(hole.Path, in matrix);
        using var sheet = path.Detach();
        canvas.DrawPath(sheet, paint);
    }

    /// <summary>Screen pixels for one pixel of what is painted.</summary>
    float Scale => MathF.Sqrt(Math.Abs(place.GetDeterminant()));

    SKRect ToScreen(SKRect area)
    {
        var a = Vector2.Transform(new(area.Left, area.Top), place);
        var b = Vector2.Transform(new(area.Right, area.Bottom), place);
        return new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
    }

    public void Line(Shape around, SKColor colour, float width)
    {
        canvas.SetMatrix(ToSkia(place));
        paint.Color = Shade(colour);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        canvas.DrawPath(around.Path, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    SKColor Shade(SKColor colour) => Multiply(colour, tint).WithAlpha(ToByte(alpha * tint.Alpha / 255f * colour.Alpha / 255f));

    static SKColor Multiply(SKColor a, SKColor b) =>
        a == SKColors.White ? b : b == SKColors.White ? a
        : new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), (byte)(a.Alpha * b.Alpha / 255));

    static byte ToByte(float share) => (byte)Math.Clamp(share * 255 + .5f, 0, 255);

    internal static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    internal void Cut(SKRect area)
    {
        canvas.SetMatrix(ToSkia(place));
        canvas.ClipRect(area, antialias: true);
    }

    internal int Save() => canvas.Save();

    internal int SaveAsOne(float withAlpha)
    {
        paint.Color = SKColors.White.WithAlpha(ToByte(withAlpha));
        canvas.ResetMatrix();
        return canvas.SaveLayer(paint);
    }

    internal void Restore(int count) => canvas.RestoreToCount(count);

    public void Dispose()
    {
        paint.Dispose();
        plain.Dispose();
        filters.Dispose();
        softRound.Dispose();
    }
}
