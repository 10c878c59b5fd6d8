using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>The window's picture once more, as the icon that Windows shows for the program's file.</summary>
static class ProgramIcon
{
    const string Picture = "window-icon", File = "program.ico";
    const int HeadBytes = 6, EntryBytes = 16;

    static readonly int[] sides = [16, 24, 32, 48, 64, 128, 256];

    public static void Write(IEnumerable<DrawnPicture> drawn, BuildContext context)
    {
        foreach (var picture in drawn.Where(picture => picture.Job.Name == Picture)) context.Write(File, context.GetCached("icons", [picture.Key], () => Icon(picture.Pixels)));
    }

    /// <summary>A head, an entry for each size, then the sizes as PNG files.</summary>
    static byte[] Icon(RenderedPicture pixels)
    {
        byte[][] files = [.. sides.Select(side => Png(pixels, side))];
        using var icon = new MemoryStream();
        using var writer = new BinaryWriter(icon);
        foreach (int word in (int[])[0, 1, files.Length]) writer.Write((ushort)word);
        int at = HeadBytes + EntryBytes * files.Length;
        foreach (var (side, file) in sides.Zip(files))
        {
            foreach (int part in (int[])[side, side, 0, 0]) writer.Write((byte)part);  // 256 is written as 0
            writer.Write((ushort)1);
            writer.Write((ushort)32);
            writer.Write(file.Length);
            writer.Write(at);
            at += file.Length;
        }
        foreach (byte[] file in files) writer.Write(file);
        return icon.ToArray();
    }

    static byte[] Png(RenderedPicture pixels, int side)
    {
        int finest = PictureTable.Densities.Length - 1;
        var size = pixels.Size(finest);
        using var drawn = SKImage.FromPixelCopy(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul), pixels.Unpack(finest));
        using var surface = SKSurface.Create(new SKImageInfo(side, side))!;
        surface.Canvas.Scale(side / pixels.Width);
        surface.Canvas.DrawImage(drawn, SKRect.Create(pixels.Place.Left, pixels.Place.Top, pixels.Place.Width, pixels.Place.Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var whole = surface.Snapshot();
        using var png = whole.Encode();
        return png.ToArray();
    }
}
