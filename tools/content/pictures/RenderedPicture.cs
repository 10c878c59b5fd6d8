using System.IO.Compression;
using System.Numerics;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// A picture in all sizes of <see cref="PictureTable.Densities"/>, without its empty edges. PERF: only the measures are kept in memory. The
/// pixels stay in the cache's file until a page is painted, and most builds don't need them.
/// </summary>
/// <param name="Width">The width of the whole picture in pixels of the normal size, with its empty edges.</param>
/// <param name="DrawnArea">The part of the picture that isn't empty, in the same pixels. Only this part is stored.</param>
/// <param name="IsOpaque">Whether no pixel is transparent.</param>
/// <param name="File">The path of the cache's file. Empty while that is being made.</param>
sealed record RenderedPicture(float Width, float Height, Vector2 Anchor, SKRectI DrawnArea, bool IsOpaque, string File = "")
{
    /// <summary>Eight numbers of four bytes and <see cref="IsOpaque"/>. After them come the pixels in each size.</summary>
    const int HeaderBytes = 8 * 4 + 1;

    /// <summary>Returns the width and height, in pixels, that are stored for one of the <see cref="PictureTable.Densities"/>.</summary>
    public SKSizeI DrawnSize(int densityIndex)
    {
        float density = PictureTable.Densities[densityIndex];
        return new((int)(DrawnArea.Width * density), (int)(DrawnArea.Height * density));
    }

    /// <summary>Reads the pixels from the file.</summary>
    public byte[] ReadPixels(int densityIndex)
    {
        using var file = System.IO.File.OpenRead(File);
        using var reader = new BinaryReader(file);
        file.Position = HeaderBytes;
        for (int i = 0; i < densityIndex; i++)
        {
            int skippedBytes = reader.ReadInt32();
            file.Seek(skippedBytes, SeekOrigin.Current);
        }
        int compressedBytes = reader.ReadInt32();
        byte[] compressed = reader.ReadBytes(compressedBytes);
        using var decompressed = new DeflateStream(new MemoryStream(compressed), CompressionMode.Decompress);
        var size = DrawnSize(densityIndex);
        byte[] pixels = new byte[size.Width * size.Height * 4];
        decompressed.ReadExactly(pixels);
        return pixels;
    }

    /// <inheritdoc cref="ReadPixels"/>
    public SKImage ToImage(int densityIndex)
    {
        var size = DrawnSize(densityIndex);
        byte[] pixels = ReadPixels(densityIndex);
        return SKImage.FromPixelCopy(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul), pixels);
    }

    /// <summary>Returns the content of the cache's file.</summary>
    /// <param name="pixelsOfSizes">The pixels in each size.</param>
    public byte[] ToBytes(IEnumerable<byte[]> pixelsOfSizes)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (float number in (float[])[Width, Height, Anchor.X, Anchor.Y]) writer.Write(number);
        foreach (int number in (int[])[DrawnArea.Left, DrawnArea.Top, DrawnArea.Right, DrawnArea.Bottom]) writer.Write(number);
        writer.Write(IsOpaque);
        foreach (byte[] pixels in pixelsOfSizes)
        {
            byte[] compressed = Compress(pixels);
            writer.Write(compressed.Length);
            writer.Write(compressed);
        }
        return stream.ToArray();
    }

    static byte[] Compress(byte[] pixels)
    {
        using var stream = new MemoryStream();
        using (var compressor = new DeflateStream(stream, CompressionLevel.Optimal)) compressor.Write(pixels);
        return stream.ToArray();
    }

    /// <summary>Reads everything but the pixels.</summary>
    public static RenderedPicture ReadHeader(string file)
    {
        using var reader = new BinaryReader(System.IO.File.OpenRead(file));
        // Arguments are evaluated from left to right, which is the order of the values in the file.
        return new(
            reader.ReadSingle(), reader.ReadSingle(), new(reader.ReadSingle(), reader.ReadSingle()),
            new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()), reader.ReadBoolean(), file);
    }
}
