using SkiaSharp;

namespace Wemble.ContentBuilder;

/// <summary>Finds each picture a place on pages of 2048 x 2048: in rows, the highest first.</summary>
static class PagePacker
{
    public const int Side = 2048;

    /// <summary>Around each picture: its own edge once more, so that no neighbour and no seam shines in, and a pixel of air.</summary>
    public const int Air = 2;

    public readonly record struct Spot(int Page, int X, int Y);

    /// <summary>The spot of each size, in their order. What is larger than a page gets one of its own.</summary>
    public static Spot[] Pack(IReadOnlyList<SKSizeI> sizes)
    {
        var spots = new Spot[sizes.Count];
        int page = 0, x = 0, y = 0, row = 0;
        foreach (int i in Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenByDescending(i => sizes[i].Width))
        {
            int width = sizes[i].Width + Air * 2, height = sizes[i].Height + Air * 2;
            if (x + width > Side) (x, y, row) = (0, y + row, 0);
            if (y + height > Side && y + x > 0) (page, x, y, row) = (page + 1, 0, 0, 0);
            spots[i] = new(page, x + Air, y + Air);
            x += width;
            row = Math.Max(row, height);
        }
        return spots;
    }
}
