using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Writes the icon that Windows shows for the program's file. It is the same picture as the icon of the game's window.</summary>
static class ProgramIcon
{
    const string PictureName = "window-icon", File = "program.ico";
    const int HeaderBytes = 6, EntryBytes = 16;

    static readonly int[] sides = [16, 24, 32, 48, 64, 128, 256];

    public static void Write(IEnumerable<FinishedPicture> pictures, BuildContext context)
    {
        foreach (var picture in pictures.Where(picture => picture.Job.Name == PictureName))
            context.Write(File, context.GetCached("icons", [picture.Key], () => MakeIcon(picture.Rendered)));
    }

    /// <summary>An ICO file has a header, an entry for each size, and then a PNG file for each size.</summary>
    static byte[] MakeIcon(RenderedPicture picture)
    {
        byte[][] files = [.. sides.Select(side => MakePng(picture, side))];
        using var icon = new MemoryStream();
        using var writer = new BinaryWriter(icon);
        writer.Write((ushort)0);  // reserved
        writer.Write((ushort)1);  // the file holds icons
        writer.Write((ushort)files.Length);
        int fileStart = HeaderBytes + EntryBytes * files.Length;
        foreach (var (side, file) in sides.Zip(files))
        {
            writer.Write((byte)side);  // the width: 256 becomes 0, as the format wants it
            writer.Write((byte)side);  // the height
            writer.Write((byte)0);  // no palette
            writer.Write((byte)0);  // reserved
            writer.Write((ushort)1);  // colour planes
            writer.Write((ushort)32);  // bits per pixel
            writer.Write(file.Length);
            writer.Write(fileStart);
            fileStart += file.Length;
        }
        foreach (byte[] file in files) writer.Write(file);
        return icon.ToArray();
    }

    static byte[] MakePng(RenderedPicture picture, int side)
    {
        int largestDensityIndex = PictureTable.Densities.Length - 1;
        using var image = picture.ToImage(largestDensityIndex);
        using var surface = SKSurface.Create(new SKImageInfo(side, side))!;
        surface.Canvas.Scale(side / picture.Width);
        // The image shows this area of the picture, without the empty edges around it.
        var area = SKRect.Create(picture.DrawnArea.Left, picture.DrawnArea.Top, picture.DrawnArea.Width, picture.DrawnArea.Height);
        surface.Canvas.DrawImage(image, area, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var icon = surface.Snapshot();
        using var png = icon.Encode();
        return png.ToArray();
    }
}
