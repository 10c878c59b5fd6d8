using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>What the content builder writes about a picture: its size, and where its pixels are stored.</summary>
/// <param name="Group">The folder that the picture comes from.</param>
/// <param name="DrawnArea">The part of the picture that is stored. Empty edges are left out.</param>
/// <param name="StoredSizes">Where the picture is stored in each size: one for each of the <see cref="PictureTable.Densities"/>.</param>
sealed record PictureEntry(
    string Name, string Group, float Width, float Height, Vector2 Anchor, SKRect DrawnArea, PictureStretch? Stretch, PagePart[] StoredSizes)
{
    /// <summary>
    /// Whether the stored picture is surrounded by transparent pixels, so that its edges look smooth. Pictures that stretch, or that reach
    /// from one side of their drawing to the other, have no such rim: they may be placed side by side, and a seam would be visible between
    /// them. Their outermost pixels are repeated instead.
    /// </summary>
    public bool HasRim
    {
        get
        {
            if (Stretch != null || PictureTable.IsLarge(DrawnArea)) return false;
            bool fillsWidth = DrawnArea.Left == 0 && DrawnArea.Right >= Width;
            bool fillsHeight = DrawnArea.Top == 0 && DrawnArea.Bottom >= Height;
            return !fillsWidth && !fillsHeight;
        }
    }
}

/// <summary>The part of a page that holds one size of a picture, in the page's pixels.</summary>
/// <param name="Page">The path of the page's file.</param>
readonly record struct PagePart(string Page, SKRectI Source);

/// <summary>The file that lists all pictures. The content builder writes it, and the game reads it at the start.</summary>
static class PictureTable
{
    public const string File = "pictures/pictures.table";

    /// <summary>The folder with one more table for each pack that contains pictures. See <see cref="PackFile"/>.</summary>
    public const string PacksFolder = "pictures/packs/";

    /// <summary>
    /// The sizes in which each picture is stored, as pixels for one pixel of a 1920 x 1080 screen: for pictures that are shown small, for
    /// usual windows, and for screens with more pixels.
    /// </summary>
    public static ReadOnlySpan<float> Densities => [.5f, 1, 2];

    /// <summary>Large pictures, such as backgrounds, have a page of their own, so that a screen loads only the one that it shows.</summary>
    public static bool IsLarge(SKRect drawnArea) => Math.Max(drawnArea.Width, drawnArea.Height) > 900;

    public static byte[] Write(IReadOnlyCollection<PictureEntry> entries)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);

        // PERF: thousands of pictures share a few groups and pages. One list contains the names of all groups and pages, each once, and the
        // pictures refer to them by number.
        string[] names = [.. entries.SelectMany(entry => entry.StoredSizes.Select(size => size.Page).Append(entry.Group)).Distinct()];
        writer.Write(names.Length);
        foreach (string name in names) writer.Write(name);

        writer.Write(entries.Count);
        foreach (var entry in entries)
        {
            writer.Write(entry.Name);
            writer.Write((ushort)Array.IndexOf(names, entry.Group));
            WriteFloats(writer, entry.Width, entry.Height, entry.Anchor.X, entry.Anchor.Y);
            WriteFloats(writer, entry.DrawnArea.Left, entry.DrawnArea.Top, entry.DrawnArea.Right, entry.DrawnArea.Bottom);
            var stretch = entry.Stretch;
            writer.Write(stretch != null);
            if (stretch != null)
            {
                WriteFloats(writer, stretch.LeftWidth, stretch.TopHeight, stretch.RightWidth, stretch.BottomHeight);
                WriteFloats(writer, stretch.PanelTop, stretch.PanelBottom);
            }
            foreach (var size in entry.StoredSizes)  // always one for each of the Densities, so their number isn't written
            {
                var source = size.Source;
                writer.Write(checked((ushort)Array.IndexOf(names, size.Page)));
                foreach (int edge in (int[])[source.Left, source.Top, source.Right, source.Bottom]) writer.Write(checked((ushort)edge));
            }
        }
        writer.Flush();
        return stream.ToArray();
    }

    static void WriteFloats(BinaryWriter writer, params ReadOnlySpan<float> numbers)
    {
        foreach (float number in numbers) writer.Write(number);
    }

    /// <summary>Returns null if the bytes are no complete table.</summary>
    public static List<PictureEntry>? TryRead(byte[] bytes)
    {
        try { return Read(bytes); }
        catch (Exception e) when (e is IOException or FormatException or IndexOutOfRangeException or ArgumentException) { return null; }
    }

    public static List<PictureEntry> Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        string[] names = [.. Enumerable.Range(0, Count()).Select(_ => reader.ReadString())];
        int entryCount = Count();
        var entries = new List<PictureEntry>(entryCount);
        for (int i = 0; i < entryCount; i++)
        {
            // Arguments are evaluated from left to right, which is the order of the values in the file.
            entries.Add(new(
                Name: reader.ReadString(),
                Group: names[UShort()],
                Width: Float(),
                Height: Float(),
                Anchor: new(Float(), Float()),
                DrawnArea: new(Float(), Float(), Float(), Float()),
                Stretch: reader.ReadBoolean()
                    ? new(Float(), Float(), Float(), Float()) { PanelTop = Float(), PanelBottom = Float() } : null,
                StoredSizes: [Part(), Part(), Part()]));  // one for each of the Densities
        }
        return entries;

        float Float() => reader.ReadSingle();
        int UShort() => reader.ReadUInt16();
        PagePart Part() => new(names[UShort()], new(UShort(), UShort(), UShort(), UShort()));

        // A damaged table could demand a list of any length.
        int Count()
        {
            int count = reader.ReadInt32();
            return count <= bytes.Length ? count : throw new EndOfStreamException();
        }
    }
}
