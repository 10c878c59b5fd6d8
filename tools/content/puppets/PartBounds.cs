using System.Numerics;
using SkiaSharp;
using Svg.Skia;

namespace Wemble.ContentBuilder;

/// <summary>Finds the middle of a part in the drawing. Loose parts swing as if all their weight were there.</summary>
static class PartBounds
{
    /// <summary>Parts are rendered small, because only a rough position is needed.</summary>
    const float Scale = .25f;

    /// <summary>Pixels with a lower alpha, such as soft shadows, don't count.</summary>
    const byte MinAlpha = 17;

    /// <summary>Returns the middle of the part, or null if nothing of it is visible.</summary>
    public static Vector2? MiddleOf(DrawnPart part)
    {
        string svg = part.SvgByLook.GetValueOrDefault("") ?? part.SvgByLook.Values.First();  // the normal look has no name
        var area = FindDrawnArea(svg);
        return area == null ? null : new(area.Value.MidX, area.Value.MidY);
    }

    /// <summary>Returns the rectangle in which something of the drawing is visible, or null if nothing is.</summary>
    static SKRect? FindDrawnArea(string svg)
    {
        using var drawing = SKSvg.CreateFromSvg(Swatches.ApplyDefaults(svg));
        var picture = drawing.Picture;
        if (picture == null) return null;
        int width = (int)(picture.CullRect.Width * Scale) + 1, height = (int)(picture.CullRect.Height * Scale) + 1;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(Scale);
        canvas.DrawPicture(picture);
        canvas.Flush();

        var alphas = bitmap.GetPixelSpan();
        int left = width, top = height, right = -1, bottom = -1;
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                if (alphas[y * bitmap.RowBytes + x] < MinAlpha) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x);
                top = Math.Min(top, y);
                bottom = y;
            }
        }
        if (right < 0) return null;
        return new(left / Scale, top / Scale, (right + 1) / Scale, (bottom + 1) / Scale);
    }
}
