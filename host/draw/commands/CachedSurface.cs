using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Keeps drawn pixels from frame to frame, and knows for each of the world's <see cref="Cells"/> which commands have produced them. So it
/// can tell which cells are stale: they must be drawn again, because other commands belong there now.
/// <para>
/// The surface is one cell larger than the window, and wraps around: a cell that leaves it at one side is replaced by the one that enters
/// at the other side. All other cells keep their place while the view is dragged.
/// </para>
/// </summary>
sealed class CachedSurface(IOffscreenSurface pixels, int columns, int rows) : IDisposable
{
    /// <summary>A hash of the commands that were drawn in each cell. In the order of the surface: see <see cref="SurfaceIndex"/>.</summary>
    readonly ulong[] drawnHashes = new ulong[columns * rows];

    /// <summary>A hash of the commands that belong into each cell. In the order of the view: see <see cref="ViewIndex"/>.</summary>
    readonly ulong[] wantedHashes = new ulong[columns * rows];

    /// <summary>In the order of the view.</summary>
    readonly bool[] isStale = new bool[columns * rows];

    /// <summary>The result of the last method that has returned areas. The next such method fills the same list again.</summary>
    readonly List<SKRectI> areas = [];

    /// <summary>The columns and rows of the world's cells that the view touches.</summary>
    SKRectI cellsInView;
    int staleCount;

    public IOffscreenSurface Pixels => pixels;

    /// <summary>The share of the view that is stale.</summary>
    public float StaleShare => staleCount / (float)(cellsInView.Width * cellsInView.Height);

    /// <summary>The index of a cell, counted from the first cell in the view.</summary>
    int ViewIndex(int x, int y) => (y - cellsInView.Top) * columns + x - cellsInView.Left;

    /// <summary>The index of a cell, counted from the first cell of the surface. It doesn't change when the view is dragged.</summary>
    int SurfaceIndex(int x, int y) => Wrap(y, rows) * columns + Wrap(x, columns);

    /// <summary>Makes all cells stale.</summary>
    public void Invalidate() => Array.Clear(drawnHashes);

    /// <summary>Marks the cells as stale whose pixels were drawn by other commands than these.</summary>
    /// <param name="below">The surface over whose pixels these commands are drawn. Null if they are drawn on black.</param>
    public void MarkStaleCells(SKRectI view, ReadOnlySpan<DrawCommand> commands, CachedSurface? below)
    {
        cellsInView = Cells.Around(view);
        // Begin with the hash of what lies below, so that a change there makes the cell stale here too. The lowest surface begins with the
        // cell's position: when the view moves, a new cell takes the place of an old one. If one large picture covers both, they would
        // otherwise have the same hash, although they show different parts of it.
        for (int y = cellsInView.Top; y < cellsInView.Bottom; y++)
        {
            for (int x = cellsInView.Left; x < cellsInView.Right; x++)
                wantedHashes[ViewIndex(x, y)] = below?.wantedHashes[ViewIndex(x, y)] ?? Hashes.Of(1, (x, y));
        }
        // Each command changes the hashes of the cells that it touches.
        foreach (ref readonly var command in commands)
        {
            ulong commandHash = command.Parameters.Hash;
            var cells = Cells.Around(command.Bounds);
            for (int y = cells.Top; y < cells.Bottom; y++)
            {
                var row = wantedHashes.AsSpan(ViewIndex(cells.Left, y), cells.Width);
                foreach (ref ulong cellHash in row) cellHash = Hashes.Mix(cellHash, commandHash);
            }
        }

        staleCount = 0;
        for (int y = cellsInView.Top; y < cellsInView.Bottom; y++)
        {
            for (int x = cellsInView.Left; x < cellsInView.Right; x++)
            {
                int index = ViewIndex(x, y);
                isStale[index] = drawnHashes[SurfaceIndex(x, y)] != wantedHashes[index];
                if (isStale[index]) staleCount++;
            }
        }
    }

    /// <summary>Returns the stale areas in pixels of the world. None of them crosses the edge of the surface.</summary>
    public List<SKRectI> FindStaleAreas()
    {
        if (StaleShare > .5f) Array.Fill(isStale, true);  // PERF: many small areas take more time than a single large one
        return JoinStaleCells(null);
    }

    /// <summary>Returns the areas that are stale here and on another surface.</summary>
    public List<SKRectI> FindAreasStaleOnBoth(CachedSurface other) => JoinStaleCells(other);

    /// <summary>Called when all stale areas have been drawn.</summary>
    /// <returns>How many pixels these were.</returns>
    public long MarkAsDrawn()
    {
        int drawnCells = 0;
        for (int y = cellsInView.Top; y < cellsInView.Bottom; y++)
        {
            for (int x = cellsInView.Left; x < cellsInView.Right; x++)
            {
                int index = ViewIndex(x, y);
                if (!isStale[index]) continue;
                drawnHashes[SurfaceIndex(x, y)] = wantedHashes[index];  // the wanted commands are now the drawn ones
                drawnCells++;
            }
        }
        Array.Clear(isStale);
        return drawnCells * Cells.Side * Cells.Side;
    }

    List<SKRectI> JoinStaleCells(CachedSurface? alsoStaleOn)
    {
        areas.Clear();
        for (int y = cellsInView.Top; y < cellsInView.Bottom; y++) JoinRow(y, alsoStaleOn);
        for (int i = 0; i < areas.Count; i++) areas[i] = Cells.ToPixels(areas[i]);
        return areas;
    }

    /// <summary>
    /// Joins the stale cells of a row to areas that are as large as possible. The surface is a ring buffer: the view can show its columns
    /// in the order 3 4 0 1 2, for example. An area must not go from column 4 to column 0, because they are far apart on the surface.
    /// </summary>
    /// <param name="alsoStaleOn">If given, only cells that are also stale on this other surface are joined.</param>
    void JoinRow(int y, CachedSurface? alsoStaleOn)
    {
        int left = cellsInView.Left;
        while (left < cellsInView.Right)
        {
            if (!MustDraw(left))
            {
                left++;
                continue;
            }
            int right = left + 1;
            while (right < cellsInView.Right && !IsFirstOnSurface(right, columns) && MustDraw(right)) right++;

            int above = IsFirstOnSurface(y, rows) ? -1 : FindAreaAbove(y, left, right);
            if (above >= 0) areas[above] = areas[above] with { Bottom = y + 1 };  // the area above grows by this row
            else areas.Add(new(left, y, right, y + 1));
            left = right;
        }

        bool MustDraw(int x) => isStale[ViewIndex(x, y)] && (alsoStaleOn == null || alsoStaleOn.isStale[ViewIndex(x, y)]);
    }

    /// <summary>Returns the index of the area that ends directly above this row and has the same columns, or -1 if there is none.</summary>
    int FindAreaAbove(int y, int left, int right)
    {
        for (int i = areas.Count - 1; i >= 0; i--)
        {
            var area = areas[i];
            if (area.Bottom == y && area.Left == left && area.Right == right) return i;
        }
        return -1;
    }

    /// <summary>
    /// Whether a column or row is the first one of the surface. It doesn't adjoin the one before it, which lies at the opposite edge.
    /// </summary>
    static bool IsFirstOnSurface(int cell, int count) => Wrap(cell, count) == 0;

    /// <summary>
    /// Splits an area of the world into up to four, so that each lies in one piece on the surface. The surface wraps around: what crosses
    /// its edge continues at the opposite edge.
    /// </summary>
    public List<SKRectI> SplitAtEdges(SKRectI area)
    {
        var onSurface = ToSurface(area);
        int widthToEdge = columns * Cells.Side - onSurface.Left;
        int heightToEdge = rows * Cells.Side - onSurface.Top;
        int splitX = Math.Min(area.Right, area.Left + widthToEdge);
        int splitY = Math.Min(area.Bottom, area.Top + heightToEdge);
        areas.Clear();
        areas.Add(new(area.Left, area.Top, splitX, splitY));
        if (splitX < area.Right) areas.Add(new(splitX, area.Top, area.Right, splitY));
        if (splitY < area.Bottom) areas.Add(new(area.Left, splitY, splitX, area.Bottom));
        if (splitX < area.Right && splitY < area.Bottom) areas.Add(new(splitX, splitY, area.Right, area.Bottom));
        return areas;
    }

    /// <summary>Returns where an area of the world lies on the surface.</summary>
    public SKRectI ToSurface(SKRectI area) =>
        SKRectI.Create(Wrap(area.Left, columns * Cells.Side), Wrap(area.Top, rows * Cells.Side), area.Width, area.Height);

    /// <summary>Returns the remainder of a division. Unlike that of %, it is never negative.</summary>
    static int Wrap(int position, int size) => (position % size + size) % size;

    public void Dispose() => pixels.Dispose();
}
