using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Writes the drawings in <c>pictures/served</c> as PNG files for the game's server, from which the game downloads them.</summary>
static class ServedPictures
{
    public const string Group = "served";

    public static void Write(FinishedPicture picture, BuildContext context)
    {
        byte[] png = context.GetCached(Group, [picture.Key], () => MakePng(picture.Rendered));
        context.Write($"{Group}/{picture.Job.Name}.png", png);
    }

    /// <summary>Makes the file of the whole picture. A rendered picture has no empty edges, so they are added again.</summary>
    static byte[] MakePng(RenderedPicture picture)
    {
        int normalDensityIndex = PictureTable.Densities.IndexOf(1f);
        using var image = picture.ToImage(normalDensityIndex);
        using var surface = SKSurface.Create(new SKImageInfo((int)picture.Width, (int)picture.Height))!;
        surface.Canvas.DrawImage(image, picture.DrawnArea.Left, picture.DrawnArea.Top, SKSamplingOptions.Default);
        using var wholePicture = surface.Snapshot();
        using var png = wholePicture.Encode();
        return png.ToArray();
    }
}
