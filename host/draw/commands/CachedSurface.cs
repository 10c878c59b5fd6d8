using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Pixels that are kept from frame to frame, and for each cell a hash of the strokes that made it. It is a cell larger than the window and
/// wraps round: a cell of the world keeps its place while the view slides.
/// </summary>
sealed class CachedSurface(IOffscreenSurface pixels, int columns, int rows) : IDisposable
{
    readonly ulong[] painted = new ulong[columns * rows], wanted = new ulong[columns * rows];
    readonly bool[] stale = new bool[columns * rows];
    readonly List<SKRectI> areas = [];
    SKRectI seen;
    int staleCells;

    public IOffscreenSurface Pixels => pixels;

    /// <summary>Its pixels were used for something else.</summary>
    public void Invalidate() => Array.Clear(painted);

    /// <summary>The part of the view in which it doesn't hold what it should.</summary>
    public float StaleShare => staleCells / (float)(seen.Width * seen.Height);

    /// <summary>Finds out which cells it should hold otherwise.</summary>
    /// <param name="below">The sheet that these strokes are painted over.</param>
    public void Compare(SKRectI view, ReadOnlySpan<DrawCommand> strokes, CachedSurface? below)
    {
        seen = Cells.Around(view);
        for (int y = seen.Top; y < seen.Bottom; y++)
            for (int x = seen.Left; x < seen.Right; x++)
                wanted[InView(x, y)] = below?.wanted[InView(x, y)] ?? Hashes.Of(1, (x, y));
        foreach (ref readonly var stroke in strokes)
        {
            ulong hash = stroke.Parameters.Hash;
            var cells = Cells.Around(stroke.Bounds);
            for (int y = cells.Top; y < cells.Bottom; y++)
                foreach (ref ulong cell in wanted.AsSpan(InView(cells.Left, y), cells.Width)) cell = Hashes.Mix(cell, hash);
        }

        staleCells = 0;
        for (int y = seen.Top; y < seen.Bottom; y++)
            for (int x = seen.Left; x < seen.Right; x++)
                if (stale[InView(x, y)] = painted[OnSheet(x, y)] != wanted[InView(x, y)]) staleCells++;
    }

    /// <summary>The areas of the world that are stale; none crosses the sheet's edge. The list is used again by the next question.</summary>
    public List<SKRectI> FindStaleAreas()
    {
        if (StaleShare > .5f) Array.Fill(stale, true);  // PERF: many small areas cost more than one large
        return Join(null);
    }

    /// <summary>Those areas that are stale on another sheet too.</summary>
    public List<SKRectI> FindAreasStaleOnBoth(CachedSurface other) => Join(other);

    /// <summary>All that was stale has been painted.</summary>
    /// <returns>How many pixels these were.</returns>
    public long MarkPainted()
    {
        int count = 0;
        for (int y = seen.Top; y < seen.Bottom; y++)
            for (int x = seen.Left; x < seen.Right; x++)
            {
                if (stale[InView(x, y)]) count++;
                painted[OnSheet(x, y)] = wanted[InView(x, y)];
            }
        Array.Clear(stale);
        return count * Cells.Side * Cells.Side;
    }

    List<SKRectI> Join(CachedSurface? other)
    {
        areas.Clear();
        for (int y = seen.Top; y < seen.Bottom; y++) JoinRow(y, other);
        for (int i = 0; i < areas.Count; i++) areas[i] = Cells.ToPixels(areas[i]);
        return areas;
    }

    int InView(int x, int y) => (y - seen.Top) * columns + x - seen.Left;

    int OnSheet(int x, int y) => Wrap(y, rows) * columns + Wrap(x, columns);

    /// <summary>Takes the stale cells of a row, in runs; a run as wide as one right above it makes that one higher.</summary>
    void JoinRow(int y, CachedSurface? other)
    {
        for (int x = seen.Left; x < seen.Right; x++)
        {
            if (!IsStale(x)) continue;
            int left = x;
            while (x + 1 < seen.Right && Wrap(x + 1, columns) != 0 && IsStale(x + 1)) x++;
            int above = Wrap(y, rows) == 0 ? -1 : areas.Count - 1;
            while (above >= 0 && (areas[above].Bottom, areas[above].Left, areas[above].Right) != (y, left, x + 1)) above--;
            if (above >= 0) areas[above] = areas[above] with { Bottom = y + 1 };
            else areas.Add(new(left, y, x + 1, y + 1));
        }

        bool IsStale(int x) => stale[InView(x, y)] && other?.stale[InView(x, y)] != false;
    }

    /// <summary>An area of the world, cut where the sheet wraps round: up to four.</summary>
    public List<SKRectI> SplitAtEdges(SKRectI area)
    {
        var corner = ToSurface(area);
        int x = Math.Min(area.Right, area.Left + columns * Cells.Side - corner.Left);
        int y = Math.Min(area.Bottom, area.Top + rows * Cells.Side - corner.Top);
        areas.Clear();
        areas.Add(new(area.Left, area.Top, x, y));
        if (x < area.Right) areas.Add(new(x, area.Top, area.Right, y));
        if (y < area.Bottom) areas.Add(new(area.Left, y, x, area.Bottom));
        if (x < area.Right && y < area.Bottom) areas.Add(new(x, y, area.Right, area.Bottom));
        return areas;
    }

    /// <summary>Where an area of the world lies on the sheet.</summary>
    public SKRectI ToSurface(SKRectI area) =>
        SKRectI.Create(Wrap(area.Left, columns * Cells.Side), Wrap(area.Top, rows * Cells.Side), area.Width, area.Height);

    static int Wrap(int at, int size) => (at % size + size) % size;

    public void Dispose() => pixels.Dispose();
}
