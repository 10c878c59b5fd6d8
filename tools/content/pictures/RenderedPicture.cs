using System.IO.Compression;
using System.Numerics;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// A picture's pixels in all stored sizes, cut to what is not empty. PERF: they stay in their file until a page is painted; most builds
/// need only the measures at its head.
/// </summary>
/// <param name="Place">Where the pixels lie in the picture.</param>
/// <param name="IsOpaque">Nothing shines through anywhere.</param>
sealed record RenderedPicture(float Width, float Height, Vector2 Anchor, SKRectI Place, bool IsOpaque, string File = "")
{
    const int HeadBytes = 8 * 4 + 1;

    public SKSizeI Size(int density) => new((int)(Place.Width * PictureTable.Densities[density]), (int)(Place.Height * PictureTable.Densities[density]));

    public byte[] Unpack(int density)
    {
        using var file = System.IO.File.OpenRead(File);
        using var reader = new BinaryReader(file);
        file.Position = HeadBytes;
        for (int i = 0; i < density; i++) file.Seek(reader.ReadInt32(), SeekOrigin.Current);
        byte[] pixels = new byte[Size(density).Width * Size(density).Height * 4];
        using var packed = new DeflateStream(new MemoryStream(reader.ReadBytes(reader.ReadInt32())), CompressionMode.Decompress);
        packed.ReadExactly(pixels);
        return pixels;
    }

    /// <summary>What its file holds.</summary>
    public byte[] ToBytes(IEnumerable<byte[]> sizes)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (float number in (float[])[Width, Height, Anchor.X, Anchor.Y]) writer.Write(number);
        foreach (int number in (int[])[Place.Left, Place.Top, Place.Right, Place.Bottom]) writer.Write(number);
        writer.Write(IsOpaque);
        foreach (byte[] packed in sizes.Select(Pack))
        {
            writer.Write(packed.Length);
            writer.Write(packed);
        }
        return stream.ToArray();
    }

    static byte[] Pack(byte[] pixels)
    {
        using var stream = new MemoryStream();
        using (var packed = new DeflateStream(stream, CompressionLevel.Optimal)) packed.Write(pixels);
        return stream.ToArray();
    }

    public static RenderedPicture Of(string file)
    {
        using var reader = new BinaryReader(System.IO.File.OpenRead(file));
        return new(reader.ReadSingle(), reader.ReadSingle(), new(reader.ReadSingle(), reader.ReadSingle()),
            new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()), reader.ReadBoolean(), file);
    }
}
