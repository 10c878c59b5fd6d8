using System.IO.Compression;
using System.Numerics;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>A picture's pixels in all stored sizes, cut to what is not empty. They stay packed until a page is painted.</summary>
/// <param name="Place">Where the pixels lie in the picture.</param>
/// <param name="IsOpaque">Nothing shines through anywhere.</param>
sealed record RenderedPicture(float Width, float Height, Vector2 Anchor, SKRectI Place, bool IsOpaque, byte[][] Packed)
{
    public SKSizeI Size(int density) => new((int)(Place.Width * PictureTable.Densities[density]), (int)(Place.Height * PictureTable.Densities[density]));

    public byte[] Unpack(int density)
    {
        byte[] pixels = new byte[Size(density).Width * Size(density).Height * 4];
        using var packed = new DeflateStream(new MemoryStream(Packed[density]), CompressionMode.Decompress);
        packed.ReadExactly(pixels);
        return pixels;
    }

    public static byte[] Pack(byte[] pixels)
    {
        using var stream = new MemoryStream();
        using (var packed = new DeflateStream(stream, CompressionLevel.Fastest)) packed.Write(pixels);
        return stream.ToArray();
    }

    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (float number in (float[])[Width, Height, Anchor.X, Anchor.Y]) writer.Write(number);
        foreach (int number in (int[])[Place.Left, Place.Top, Place.Right, Place.Bottom]) writer.Write(number);
        writer.Write(IsOpaque);
        foreach (byte[] packed in Packed)
        {
            writer.Write(packed.Length);
            writer.Write(packed);
        }
        return stream.ToArray();
    }

    public static RenderedPicture FromBytes(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        byte[] Packed() => reader.ReadBytes(reader.ReadInt32());
        return new(reader.ReadSingle(), reader.ReadSingle(), new(reader.ReadSingle(), reader.ReadSingle()),
            new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()), reader.ReadBoolean(), [Packed(), Packed(), Packed()]);
    }
}
