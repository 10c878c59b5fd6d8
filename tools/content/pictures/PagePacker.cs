using SkiaSharp;

namespace Wemble.ContentBuilder;

/// <summary>Finds each picture a place on pages of up to 2048 x 2048: the highest first, each as near to the top as it fits.</summary>
static class PagePacker
{
    public const int Side = 2048;

    /// <summary>Around each picture: its own edge once more, so that no neighbour and no seam shines in, and a pixel of air.</summary>
    public const int Air = 2;

    const int WidthStep = 64;

    public readonly record struct Spot(int Page, int X, int Y);

    /// <summary>How far a page is filled from its top, between two of its columns.</summary>
    readonly record struct Stretch(int Left, int Right, int Bottom);

    /// <summary>The spot of each size, in their order. What is larger than a page gets one of its own.</summary>
    public static Spot[] Pack(IReadOnlyList<SKSizeI> sizes)
    {
        var spots = new Spot[sizes.Count];
        var left = Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenByDescending(i => sizes[i].Width).ToList();
        for (int page = 0; left.Count > 0; page++)
        {
            var filled = Fill(left, sizes, Side);
            if (filled.Count == left.Count) filled = FillTightly(left, sizes, filled);
            foreach (var (i, at) in filled) spots[i] = new(page, at.X + Air, at.Y + Air);
            left.RemoveAll(filled.ContainsKey);
        }
        return spots;
    }

    /// <summary>PERF: a page takes memory for its empty corners too. One that isn't full need not be as wide as the others.</summary>
    static Dictionary<int, SKPointI> FillTightly(List<int> all, IReadOnlyList<SKSizeI> sizes, Dictionary<int, SKPointI> widest) =>
        Enumerable.Range(1, Side / WidthStep - 1).Select(steps => Fill(all, sizes, steps * WidthStep)).Where(filled => filled.Count == all.Count)
            .Append(widest).MinBy(filled => AreaOf(filled, sizes))!;

    static long AreaOf(Dictionary<int, SKPointI> filled, IReadOnlyList<SKSizeI> sizes) =>
        (long)filled.Max(spot => spot.Value.X + sizes[spot.Key].Width) * filled.Max(spot => spot.Value.Y + sizes[spot.Key].Height);

    /// <summary>Those that fit on one page.</summary>
    static Dictionary<int, SKPointI> Fill(List<int> pictures, IReadOnlyList<SKSizeI> sizes, int pageWidth)
    {
        var filled = new Dictionary<int, SKPointI>();
        List<Stretch> edge = [new(0, pageWidth, 0)];
        foreach (int i in pictures)
        {
            int width = sizes[i].Width + Air * 2, height = sizes[i].Height + Air * 2;
            if (width > Side || height > Side)
            {
                if (filled.Count > 0 || pageWidth < Side) continue;
                return new() { [i] = default };
            }
            if (Highest(edge, width, pageWidth) is not { } at || at.Y + height > Side) continue;
            filled[i] = at;
            Cover(edge, new(at.X, at.X + width, at.Y + height));
        }
        return filled;
    }

    static SKPointI? Highest(List<Stretch> edge, int width, int pageWidth)
    {
        SKPointI? best = null;
        for (int i = 0; i < edge.Count && edge[i].Left + width <= pageWidth; i++)
        {
            int bottom = 0;
            for (int j = i; j < edge.Count && edge[j].Left < edge[i].Left + width; j++) bottom = Math.Max(bottom, edge[j].Bottom);
            if (best == null || bottom < best.Value.Y) best = new(edge[i].Left, bottom);
        }
        return best;
    }

    static void Cover(List<Stretch> edge, Stretch with)
    {
        int first = edge.FindIndex(it => it.Left == with.Left), after = first;
        while (after < edge.Count && edge[after].Right <= with.Right) after++;
        if (after < edge.Count && edge[after].Left < with.Right) edge[after] = edge[after] with { Left = with.Right };
        edge.RemoveRange(first, after - first);
        edge.Insert(first, with);
    }
}
