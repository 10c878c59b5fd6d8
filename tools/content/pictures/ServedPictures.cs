using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>What lies in pictures/served is the server's: it becomes a PNG file of its own, and the game has it only by downloading it.</summary>
static class ServedPictures
{
    public const string Group = "served";

    public static void Write(DrawnPicture picture, BuildContext context) => context.Write($"{Group}/{picture.Job.Name}.png", context.GetCached(Group, [picture.Key], () => Png(picture.Pixels)));

    static byte[] Png(RenderedPicture pixels)
    {
        int density = PictureTable.Densities.IndexOf(1f);
        var size = pixels.Size(density);
        using var drawn = SKImage.FromPixelCopy(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul), pixels.Unpack(density));
        using var surface = SKSurface.Create(new SKImageInfo((int)pixels.Width, (int)pixels.Height))!;
        surface.Canvas.DrawImage(drawn, pixels.Place.Left, pixels.Place.Top, SKSamplingOptions.Default);
        using var whole = surface.Snapshot();
        using var png = whole.Encode();
        return png.ToArray();
    }
}
