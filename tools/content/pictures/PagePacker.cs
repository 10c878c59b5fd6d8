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
    public const int Spacing = 2;

    /// <summary>Where the pixels of a picture begin.</summary>
    public readonly record struct Spot(int Page, int X, int Y);

    /// <summary>
    /// A range of columns in which the page is filled down to the same row. A list of them, from left to right, is the lower outline of the
    /// pictures on a page.
    /// </summary>
    readonly record struct Segment(int Left, int Right, int FilledDownTo);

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
            int first = unplaced[0];
            Dictionary<int, SKPointI> placed;
            if (IsLargerThanPage(sizes[first])) placed = new() { [first] = new(0, 0) };
            else
            {
                // Pictures that are larger than a page are skipped here. Each gets its own page when it is the first in the list.
                placed = FillPage(unplaced, sizes, MaxSide);
                bool isLastPage = placed.Count == unplaced.Count;
                if (isLastPage) placed = FindSmallestPage(unplaced, sizes, placed);  // the last pictures may fit on a smaller page
            }
            foreach (var (i, corner) in placed) spots[i] = new(page, corner.X + Spacing, corner.Y + Spacing);
            unplaced.RemoveAll(placed.ContainsKey);
        }
        return spots;
    }

    static bool IsLargerThanPage(SKSizeI size) => Math.Max(size.Width, size.Height) + Spacing * 2 > MaxSide;

    /// <summary>
    /// PERF: a page takes memory for its empty areas too. The last page often isn't full, so smaller widths are tried, and the page with
    /// the smallest area is used.
    /// </summary>
    static Dictionary<int, SKPointI> FindSmallestPage(
        List<int> pictures, IReadOnlyList<SKSizeI> sizes, Dictionary<int, SKPointI> widestPage)
    {
        const int widthStep = 64;
        var smallest = widestPage;
        long smallestArea = AreaOf(widestPage, sizes);
        for (int width = MaxSide - widthStep; width >= widthStep; width -= widthStep)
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
    /// <returns>The upper left corner of each placed picture, including its spacing.</returns>
    static Dictionary<int, SKPointI> FillPage(List<int> pictures, IReadOnlyList<SKSizeI> sizes, int pageWidth)
    {
        var placed = new Dictionary<int, SKPointI>();
        List<Segment> outline = [new(Left: 0, Right: pageWidth, FilledDownTo: 0)];
        foreach (int i in pictures)
        {
            int width = sizes[i].Width + Spacing * 2, height = sizes[i].Height + Spacing * 2;
            var corner = FindHighestCorner(outline, width, pageWidth);
            if (corner == null || corner.Value.Y + height > MaxSide) continue;  // there is no room
            placed[i] = corner.Value;
            AddToOutline(outline, new(corner.Value.X, corner.Value.X + width, corner.Value.Y + height));
        }
        return placed;
    }

    /// <summary>Finds the highest free place for a picture of this width. Returns null if the page is too narrow.</summary>
    /// <param name="outline">The lower edge of the pictures that are on the page already.</param>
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
                top = Math.Max(top, outline[covered].FilledDownTo);
            if (best == null || top < best.Value.Y) best = new(left, top);
        }
        return best;
    }

    /// <summary>Adds the lower edge of a placed picture to the outline, in place of the segments above it.</summary>
    static void AddToOutline(List<Segment> outline, Segment added)
    {
        int index = outline.FindIndex(segment => segment.Left == added.Left);  // pictures always lie at the left end of a segment
        while (index < outline.Count && outline[index].Right <= added.Right) outline.RemoveAt(index);
        // What the picture doesn't cover of the next segment stays.
        if (index < outline.Count) outline[index] = outline[index] with { Left = added.Right };
        outline.Insert(index, added);
    }
}
