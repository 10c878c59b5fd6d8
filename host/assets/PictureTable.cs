using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>What the builder writes about each picture: its measures, and where its pixels lie in the stored sizes.</summary>
sealed record PictureEntry(string Name, string Group, float Width, float Height, Vector2 Anchor, SKRect DrawnArea, PictureStretch? Stretch, PictureCut[] Cuts)
{
    /// <summary>
    /// Clear pixels lie around it on its pages. Not around what stretches or may abut, which is what reaches from side to side of its
    /// drawing: there its own edge is repeated, so that no seam shines through.
    /// </summary>
    public bool HasRim => Stretch == null && !PictureTable.IsLarge(DrawnArea)
        && (DrawnArea.Left != 0 || DrawnArea.Right < Width) && (DrawnArea.Top != 0 || DrawnArea.Bottom < Height);
}

/// <summary>A piece of a page, in its pixels.</summary>
readonly record struct PictureCut(string Page, SKRectI Source);

/// <summary>The list of all pictures, written by the content builder and read at the start.</summary>
static class PictureTable
{
    public const string File = "pictures/pictures.table";

    /// <summary>Holds a table for each download that brings pictures.</summary>
    public const string PacksFolder = "pictures/packs/";

    /// <summary>Stored pixels for one reference pixel: small icons of large drawings, usual windows, sharp screens.</summary>
    public static ReadOnlySpan<float> Densities => [.5f, 1, 2];

    /// <summary>Backgrounds and the like get a page of their own: a screen loads its one, not all.</summary>
    public static bool IsLarge(SKRect place) => Math.Max(place.Width, place.Height) > 900;

    public static byte[] Write(IReadOnlyCollection<PictureEntry> entries)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        // PERF: thousands of pictures share a few groups and pages: their names stand once, at the head.
        string[] names = [.. entries.SelectMany(entry => entry.Cuts.Select(cut => cut.Page).Append(entry.Group)).Distinct()];
        writer.Write(names.Length);
        foreach (string name in names) writer.Write(name);
        writer.Write(entries.Count);
        foreach (var entry in entries)
        {
            writer.Write(entry.Name);
            writer.Write((ushort)Array.IndexOf(names, entry.Group));
            foreach (float number in (float[])[entry.Width, entry.Height, entry.Anchor.X, entry.Anchor.Y, entry.DrawnArea.Left, entry.DrawnArea.Top, entry.DrawnArea.Right, entry.DrawnArea.Bottom])
                writer.Write(number);
            writer.Write(entry.Stretch != null);
            if (entry.Stretch is { } stretch)
                foreach (float number in (float[])[stretch.Left, stretch.Top, stretch.Right, stretch.Bottom, stretch.UsedTop, stretch.UsedBottom])
                    writer.Write(number);
            foreach (var cut in entry.Cuts)
                foreach (int number in (int[])[Array.IndexOf(names, cut.Page), cut.Source.Left, cut.Source.Top, cut.Source.Right, cut.Source.Bottom])
                    writer.Write(checked((ushort)number));
        }
        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>Null for bytes that are no whole table.</summary>
    public static List<PictureEntry>? TryRead(byte[] bytes)
    {
        try { return Read(bytes); }
        catch (Exception e) when (e is IOException or FormatException or IndexOutOfRangeException or ArgumentException) { return null; }
    }

    public static List<PictureEntry> Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        float Number() => reader.ReadSingle();
        int Whole() => reader.ReadUInt16();
        int Count() => reader.ReadInt32() is var count && count <= bytes.Length ? count : throw new EndOfStreamException();
        string[] names = [.. Enumerable.Range(0, Count()).Select(_ => reader.ReadString())];
        PictureCut Cut() => new(names[Whole()], new(Whole(), Whole(), Whole(), Whole()));
        var entries = new List<PictureEntry>(Count());
        for (int i = entries.Capacity; i > 0; i--)
        {
            entries.Add(new(reader.ReadString(), names[Whole()], Number(), Number(), new(Number(), Number()), new(Number(), Number(), Number(), Number()),
                reader.ReadBoolean() ? new(Number(), Number(), Number(), Number()) { UsedTop = Number(), UsedBottom = Number() } : null,
                [Cut(), Cut(), Cut()]));
        }
        return entries;
    }
}
