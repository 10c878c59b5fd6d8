using System.Numerics;
using SkiaSharp;
using Svg.Skia;

namespace Wemble.ContentBuilder;

/// <summary>Finds where the drawn pixels of a part lie.</summary>
static class PartBounds
{
    const float Scale = .25f;  // a rough look is enough for the balance of what swings

    public static Vector2? Middle(DrawnPart part) =>
        Drawn(part.Looks.GetValueOrDefault("") ?? part.Looks.Values.First()) is { } drawn ? new(drawn.MidX, drawn.MidY) : null;

    static SKRect? Drawn(string svg)
    {
        using var drawing = SKSvg.CreateFromSvg(Swatches.ApplyDefaults(svg));
        if (drawing.Picture is not { } picture) return null;
        int width = (int)(picture.CullRect.Width * Scale) + 1, height = (int)(picture.CullRect.Height * Scale) + 1;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(Scale);
        canvas.DrawPicture(picture);
        canvas.Flush();
        return Filled(bitmap.GetPixelSpan(), width, height, bitmap.RowBytes);
    }

    static SKRect? Filled(ReadOnlySpan<byte> pixels, int width, int height, int rowBytes)
    {
        int left = width, top = height, right = -1, bottom = -1;
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                if (pixels[y * rowBytes + x] > 16)
                {
                    (left, right) = (Math.Min(left, x), Math.Max(right, x));
                    (top, bottom) = (Math.Min(top, y), y);
                }
        return right < 0 ? null : new(left / Scale, top / Scale, (right + 1) / Scale, (bottom + 1) / Scale);
    }
}
