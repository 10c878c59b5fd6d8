using SkiaSharp;

namespace Wemble.ContentBuilder;

/// <summary>
/// Finds a place for each picture on pages of up to 2048 x 2048 pixels. The tallest pictures come first, and each is placed as near to the
/// top as possible.
/// </summary>
static class PagePacker
{
    public const int MaxSide = 2048;

    /// <summary>
    /// The pixels that are kept free on each side of a picture: one in which its own edge may be repeated, and an empty one.
    /// </summary>
    public const int Border = 2;

    const int WidthStep = 64;

    /// <summary>Where the pixels of a picture begin.</summary>
    public readonly record struct Spot(int Page, int X, int Y);

    /// <summary>
    /// A range of columns in which the page is filled down to the same row. A list of them, from left to right, is the lower outline of the
    /// pictures on a page.
    /// </summary>
    readonly record struct Segment(int Left, int Right, int Bottom);

    /// <summary>
    /// Returns the spots of the pictures, in the same order as their sizes. A picture that is larger than a page gets a page of its own.
    /// </summary>
    public static Spot[] Pack(IReadOnlyList<SKSizeI> sizes)
    {
        var spots = new Spot[sizes.Count];
        var unplaced = Enumerable.Range(0, sizes.Count)
            .OrderByDescending(i => sizes[i].Height)
            .ThenByDescending(i => sizes[i].Width)
            .ToList();
        for (int page = 0; unplaced.Count > 0; page++)
        {
            var placed = FillPage(unplaced, sizes, MaxSide);
            bool isLastPage = placed.Count == unplaced.Count;
            if (isLastPage) placed = FindSmallestPage(unplaced, sizes, placed);  // it often isn't full
            foreach (var (i, corner) in placed) spots[i] = new(page, corner.X + Border, corner.Y + Border);
            unplaced.RemoveAll(placed.ContainsKey);
        }
        return spots;
    }

    /// <summary>
    /// PERF: a page takes memory for its empty areas too. The last page often isn't full, so smaller widths are tried, and the page with
    /// the smallest area is used.
    /// </summary>
    static Dictionary<int, SKPointI> FindSmallestPage(
        List<int> pictures, IReadOnlyList<SKSizeI> sizes, Dictionary<int, SKPointI> widestPage)
    {
        var smallest = widestPage;
        long smallestArea = AreaOf(widestPage, sizes);
        for (int width = MaxSide - WidthStep; width >= WidthStep; width -= WidthStep)
        {
            var page = FillPage(pictures, sizes, width);
            if (page.Count < pictures.Count) continue;
            long area = AreaOf(page, sizes);
            if (area > smallestArea) continue;
            smallest = page;
            smallestArea = area;
        }
        return smallest;
    }

    static long AreaOf(Dictionary<int, SKPointI> page, IReadOnlyList<SKSizeI> sizes)
    {
        int width = page.Max(picture => picture.Value.X + sizes[picture.Key].Width);
        int height = page.Max(picture => picture.Value.Y + sizes[picture.Key].Height);
        return (long)width * height;
    }

    /// <summary>Places as many of the pictures as fit on one page.</summary>
    /// <returns>The upper left corner of each placed picture, including its border.</returns>
    static Dictionary<int, SKPointI> FillPage(List<int> pictures, IReadOnlyList<SKSizeI> sizes, int pageWidth)
    {
        var placed = new Dictionary<int, SKPointI>();
        List<Segment> outline = [new(Left: 0, Right: pageWidth, Bottom: 0)];
        foreach (int i in pictures)
        {
            int width = sizes[i].Width + Border * 2, height = sizes[i].Height + Border * 2;
            bool isTooLarge = width > MaxSide || height > MaxSide;
            if (isTooLarge)
            {
                // The picture gets a whole page: this one, if nothing is on it yet. Otherwise it waits for a later page.
                bool hasFullWidth = pageWidth == MaxSide;  // narrower pages are only meant for smaller pictures
                if (placed.Count == 0 && hasFullWidth) return new() { [i] = new SKPointI(0, 0) };
                continue;
            }
            var corner = FindHighestCorner(outline, width, pageWidth);
            if (corner == null || corner.Value.Y + height > MaxSide) continue;
            placed[i] = corner.Value;
            AddToOutline(outline, new(corner.Value.X, corner.Value.X + width, corner.Value.Y + height));
        }
        return placed;
    }

    /// <summary>
    /// Finds the highest free place for a picture of this width. Only places at the left end of a segment are tried. Returns null if the
    /// page is too narrow.
    /// </summary>
    static SKPointI? FindHighestCorner(List<Segment> outline, int width, int pageWidth)
    {
        SKPointI? best = null;
        for (int i = 0; i < outline.Count; i++)
        {
            int left = outline[i].Left, right = left + width;
            if (right > pageWidth) break;

            // The picture must lie below all segments that it covers.
            int top = 0;
            for (int covered = i; covered < outline.Count && outline[covered].Left < right; covered++)
                top = Math.Max(top, outline[covered].Bottom);
            if (best == null || top < best.Value.Y) best = new(left, top);
        }
        return best;
    }

    /// <summary>
    /// Adds the lower edge of a placed picture to the outline. It replaces the segments that it covers. The last of them may reach beyond
    /// it: that part stays.
    /// </summary>
    static void AddToOutline(List<Segment> outline, Segment added)
    {
        int first = outline.FindIndex(segment => segment.Left == added.Left);  // FindHighestCorner only returns left ends of segments
        int end = first;  // the first segment that reaches beyond the new one
        while (end < outline.Count && outline[end].Right <= added.Right) end++;
        if (end < outline.Count && outline[end].Left < added.Right) outline[end] = outline[end] with { Left = added.Right };
        outline.RemoveRange(first, end - first);
        outline.Insert(first, added);
    }
}
