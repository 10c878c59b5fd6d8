using SkiaSharp;

namespace Wemble.Host;

/// <summary>Pictures of a run without a window. Twice the same run gives twice the same bytes.</summary>
public static class Snapshot
{
    /// <summary>The run as it stands, as PNG, in the size of its <see cref="Screen"/>.</summary>
    public static byte[] TakePicture(this Run run)
    {
        using var here = run.Enter();
        var size = run.Get<Screen>().Size;
        // In the machine's own order of bytes the renderer takes a faster path that places pictures by sixteenths of a pixel only.
        var exact = new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(exact, PixelLayout)!;
        surface.Canvas.Clear(SKColors.Black);
        run.Get<Drawing>().Paint(surface.Canvas);
        using var pixels = surface.PeekPixels();
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))!;
        return png.ToArray();
    }

    /// <summary>Without an order of red, green and blue in a pixel, letters look the same on every kind of surface.</summary>
    public static SKSurfaceProperties PixelLayout => new(SKPixelGeometry.Unknown);
}
