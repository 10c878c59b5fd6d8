using SkiaSharp;
using Svg.Skia;

namespace Wemble.ContentBuilder;

/// <summary>
/// Turns a drawing into pixels. The drawing is rendered at two to four times its size and then made smaller, because the edges of filter
/// effects would be jagged otherwise.
/// </summary>
static class Renderer
{
    /// <summary>
    /// Change this text when the same drawing gives other pixels. Otherwise builds go on using the pictures in the cache.
    /// </summary>
    public const string Version = "renderer 5";

    /// <summary>Drawings with a longer side are smooth enough if they are rendered at twice their size.</summary>
    const float LargeSide = 500;

    /// <summary>Returns the file of a <see cref="RenderedPicture"/>, or null if nothing is visible.</summary>
    public static byte[]? Render(Drawing drawing)
    {
        using var svg = SKSvg.CreateFromSvg(drawing.Svg);
        var picture = svg.Picture;
        if (picture == null) return null;

        // PERF: the drawing of a puppet's part is as large as the whole puppet, but mostly empty. Only the area with something in it is
        // rendered in full size.
        var region = FindVisibleRegion(picture, drawing);
        if (region.IsEmpty) return null;

        // The picture is saved in half, normal and double size, as PictureTable.Densities says. Small drawings are first rendered at four
        // times their size, because that gives them smoother edges.
        bool isLarge = Math.Max(region.Width, region.Height) > LargeSide;
        Pixels doubleSize = isLarge ? Draw(picture, region, scale: 2) : Draw(picture, region, scale: 4).Half();
        Pixels normalSize = doubleSize.Half();
        var areaInRegion = normalSize.FindDrawnArea();  // the exact area: the region is a few pixels larger
        if (areaInRegion.IsEmpty) return null;

        var areaInDrawing = areaInRegion;
        areaInDrawing.Offset(region.Left, region.Top);  // the region is a part of the SVG
        areaInDrawing.Offset(-drawing.Margin, -drawing.Margin);  // the SVG has a margin around the drawing
        var anchor = drawing.Anchor ?? new(drawing.Width / 2, drawing.Height / 2);
        var rendered = new RenderedPicture(drawing.Width, drawing.Height, anchor, areaInDrawing, normalSize.IsOpaque);
        return rendered.ToBytes(CropSizes());

        // PERF: one size after the other, so that not all of them are in memory at once.
        IEnumerable<byte[]> CropSizes()
        {
            yield return normalSize.Half().Crop(areaInRegion, .5f);
            yield return normalSize.Crop(areaInRegion, 1);
            yield return doubleSize.Crop(areaInRegion, 2);
        }
    }

    /// <summary>
    /// Renders the drawing at half its size to see where something is visible. The returned region has a few more pixels on each side,
    /// because pale edges may be lost at half the size. Its edges are even numbers, so that the region can be halved.
    /// </summary>
    static SKRectI FindVisibleRegion(SKPicture picture, Drawing drawing)
    {
        const int shrink = 2, extraPixels = 4;
        int width = RoundUpToEven(drawing.Width + drawing.Margin * 2);
        int height = RoundUpToEven(drawing.Height + drawing.Margin * 2);
        var found = Draw(picture, new(0, 0, width, height), 1f / shrink).FindDrawnArea();
        if (found.IsEmpty) return found;
        return new(
            Math.Max(found.Left * shrink - extraPixels, 0),
            Math.Max(found.Top * shrink - extraPixels, 0),
            Math.Min(found.Right * shrink + extraPixels, width),
            Math.Min(found.Bottom * shrink + extraPixels, height));
    }

    static int RoundUpToEven(float side) => ((int)MathF.Ceiling(side) + 1) & ~1;

    static unsafe Pixels Draw(SKPicture picture, SKRectI region, float scale)
    {
        var info = new SKImageInfo((int)(region.Width * scale), (int)(region.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = new Pixels(info.Width, info.Height, new byte[info.BytesSize]);
        using var bitmap = new SKBitmap();
        fixed (byte* firstByte = pixels.Bytes)
        {
            // PERF: the renderer writes into our own array. Copying the pixels of a large scene would take much memory.
            bitmap.InstallPixels(info, (nint)firstByte);
            using var canvas = new SKCanvas(bitmap);
            canvas.Scale(scale);
            canvas.Translate(-region.Left, -region.Top);
            canvas.DrawPicture(picture);
            canvas.Flush();
        }
        return pixels;
    }
}
