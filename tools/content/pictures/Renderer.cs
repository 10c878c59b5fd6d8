using SkiaSharp;
using Svg.Skia;

namespace Wemble.ContentBuilder;

/// <summary>Turns a drawing into pixels: drawn large and halved, since filters leave jagged edges at their own size.</summary>
static class Renderer
{
    /// <summary>Name it anew when the same drawing gives other pixels.</summary>
    public const string Version = "renderer 4";

    /// <summary>Larger drawings are smooth enough when drawn at twice their size.</summary>
    const float LargeSide = 500;

    /// <summary>Null when nothing is to be seen.</summary>
    public static RenderedPicture? Render(Drawing drawing)
    {
        using var svg = SKSvg.CreateFromSvg(drawing.Svg);
        if (svg.Picture is not { } picture) return null;

        // Even sides: the half size then has whole pixels too, and every stored size shows the same cut.
        int width = Even(drawing.Width), height = Even(drawing.Height);
        Pixels large = Math.Max(width, height) > LargeSide ? Draw(picture, width, height, 2) : Draw(picture, width, height, 4).Half();
        Pixels usual = large.Half();
        if (usual.Filled() is not { IsEmpty: false } place) return null;
        return new(drawing.Width, drawing.Height, drawing.Anchor ?? new(drawing.Width / 2, drawing.Height / 2), place, usual.IsOpaque,
            [.. new[] { usual.Half().Cut(place, .5f), usual.Cut(place, 1), large.Cut(place, 2) }.Select(RenderedPicture.Pack)]);
    }

    static int Even(float side) => ((int)MathF.Ceiling(side) + 1) & ~1;

    static Pixels Draw(SKPicture picture, int width, int height, int scale)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width * scale, height * scale, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.DrawPicture(picture);
        canvas.Flush();
        return new(bitmap.Width, bitmap.Height, bitmap.GetPixelSpan().ToArray());
    }
}
