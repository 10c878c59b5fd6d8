using SkiaSharp;
using Svg.Skia;

namespace Wemble.ContentBuilder;

/// <summary>Turns a drawing into pixels: drawn large and halved, since filters leave jagged edges at their own size.</summary>
static class Renderer
{
    /// <summary>Name it anew when the same drawing gives other pixels.</summary>
    public const string Version = "renderer 5";

    /// <summary>Larger drawings are smooth enough when drawn at twice their size.</summary>
    const float LargeSide = 500;

    /// <summary>The file of a <see cref="RenderedPicture"/>; null when nothing is to be seen.</summary>
    public static byte[]? Render(Drawing drawing)
    {
        using var svg = SKSvg.CreateFromSvg(drawing.Svg);
        if (svg.Picture is not { } picture) return null;

        // PERF: parts of figures fill little of their drawing: only the region with something in it is drawn large.
        var region = Search(picture, drawing);
        if (region.IsEmpty) return null;
        Pixels large = Math.Max(region.Width, region.Height) > LargeSide ? Draw(picture, region, 2) : Draw(picture, region, 4).Half();
        Pixels usual = large.Half();
        if (usual.Filled() is not { IsEmpty: false } filled) return null;
        var place = filled;
        place.Offset(region.Left - drawing.Margin, region.Top - drawing.Margin);
        return new RenderedPicture(drawing.Width, drawing.Height, drawing.Anchor ?? new(drawing.Width / 2, drawing.Height / 2), place, usual.IsOpaque)
            .ToBytes(Sizes());

        IEnumerable<byte[]> Sizes()
        {
            yield return usual.Half().Cut(filled, .5f);
            yield return usual.Cut(filled, 1);
            yield return large.Cut(filled, 2);
        }
    }

    /// <summary>Where something is to be seen, a little larger. All edges are even: the half size then has whole pixels too.</summary>
    static SKRectI Search(SKPicture picture, Drawing drawing)
    {
        const int grain = 2, margin = 4;
        int width = Even(drawing.Width + drawing.Margin * 2), height = Even(drawing.Height + drawing.Margin * 2);
        var found = Draw(picture, new(0, 0, width, height), 1f / grain).Filled();
        return found.IsEmpty ? found : new(
            Math.Max(found.Left * grain - margin, 0), Math.Max(found.Top * grain - margin, 0),
            Math.Min(found.Right * grain + margin, width), Math.Min(found.Bottom * grain + margin, height));
    }

    static int Even(float side) => ((int)MathF.Ceiling(side) + 1) & ~1;

    static unsafe Pixels Draw(SKPicture picture, SKRectI region, float scale)
    {
        var info = new SKImageInfo((int)(region.Width * scale), (int)(region.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        var drawn = new Pixels(info.Width, info.Height, new byte[info.BytesSize]);
        using var bitmap = new SKBitmap();
        fixed (byte* first = drawn.Bytes)
        {
            bitmap.InstallPixels(info, (nint)first);  // scenes are large: no second copy of each
            using var canvas = new SKCanvas(bitmap);
            canvas.Scale(scale);
            canvas.Translate(-region.Left, -region.Top);
            canvas.DrawPicture(picture);
            canvas.Flush();
        }
        return drawn;
    }
}
