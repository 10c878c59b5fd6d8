using SkiaSharp;

namespace Wemble.Host;

/// <summary>Takes pictures of a run without a window. The same run always gives the same bytes.</summary>
public static class Snapshot
{
    /// <summary>Returns what the run shows now as a PNG file. It has the size of the run's <see cref="Screen"/>.</summary>
    public static byte[] TakePicture(this Run run)
    {
        using var here = run.Enter();
        var size = run.Get<Screen>().Size;
        // Rgba8888 makes the renderer place pictures exactly. With the platform's usual colour type, it rounds to sixteenths of a pixel.
        var exact = new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(exact, PixelLayout)!;
        surface.Canvas.Clear(SKColors.Black);
        run.Get<Drawing>().Paint(surface.Canvas);
        using var pixels = surface.PeekPixels();
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1))!;
        return png.ToArray();
    }

    /// <summary>
    /// Says that the order of red, green and blue within a pixel is unknown. Then letters look the same in a window and in a picture.
    /// </summary>
    public static SKSurfaceProperties PixelLayout => new(SKPixelGeometry.Unknown);
}
