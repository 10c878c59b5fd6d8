using System.IO.Compression;
using System.Numerics;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>A picture's pixels in all stored sizes, cut to what is not empty.</summary>
sealed record RenderedPicture(float Width, float Height, Vector2 Anchor, SKRectI Place, byte[][] Pixels)
{
    public SKSizeI Size(int density) => new((int)(Place.Width * PictureTable.Densities[density]), (int)(Place.Height * PictureTable.Densities[density]));

    public byte[] Pack()
    {
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(new DeflateStream(stream, CompressionLevel.Fastest)))
        {
            foreach (float number in (float[])[Width, Height, Anchor.X, Anchor.Y]) writer.Write(number);
            foreach (int number in (int[])[Place.Left, Place.Top, Place.Right, Place.Bottom]) writer.Write(number);
            foreach (byte[] pixels in Pixels) writer.Write(pixels);
        }
        return stream.ToArray();
    }

    public static RenderedPicture Unpack(byte[] bytes)
    {
        using var reader = new BinaryReader(new DeflateStream(new MemoryStream(bytes), CompressionMode.Decompress));
        var picture = new RenderedPicture(reader.ReadSingle(), reader.ReadSingle(), new(reader.ReadSingle(), reader.ReadSingle()),
            new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()), new byte[PictureTable.Densities.Length][]);
        for (int i = 0; i < picture.Pixels.Length; i++)
            picture.Pixels[i] = reader.ReadBytes(picture.Size(i).Width * picture.Size(i).Height * 4);
        return picture;
    }
}
