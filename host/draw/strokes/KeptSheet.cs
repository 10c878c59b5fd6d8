using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Pixels that are kept from frame to frame, and for each cell a hash of the strokes that made it. It is a cell larger than the window and
/// wraps round: a cell of the world keeps its place while the view slides.
/// </summary>
sealed class KeptSheet(ISheet pixels, int columns, int rows) : IDisposable
{
    readonly ulong[] painted = new ulong[columns * rows], wanted = new ulong[columns * rows];
    readonly List<SKRectI> changed = [];
    SKRectI seen;

    public ISheet Pixels => pixels;

    /// <summary>Its pixels were used for something else.</summary>
    public void Forget() => Array.Clear(painted);

    /// <summary>The areas of the world that differ from what it holds; none crosses its edge. They count as painted from now on.</summary>
    /// <param name="below">The sheet that these strokes are painted over.</param>
    public List<SKRectI> Changes(SKRectI view, ReadOnlySpan<Stroke> strokes, KeptSheet? below)
    {
        seen = Cells.Around(view);
        for (int y = seen.Top; y < seen.Bottom; y++)
            for (int x = seen.Left; x < seen.Right; x++)
                wanted[InView(x, y)] = below?.wanted[InView(x, y)] ?? Hashes.Of(1, (x, y));
        foreach (ref readonly var stroke in strokes)
        {
            ulong hash = stroke.Form.Hash;
            var cells = Cells.Around(stroke.Bounds);
            for (int y = cells.Top; y < cells.Bottom; y++)
                foreach (ref ulong cell in wanted.AsSpan(InView(cells.Left, y), cells.Width)) cell = Hashes.Mix(cell, hash);
        }

        changed.Clear();
        int count = 0;
        for (int y = seen.Top; y < seen.Bottom; y++) count += JoinRow(y);
        if (count * 2 > seen.Width * seen.Height) return Pieces(Cells.ToPixels(seen));  // PERF: many small areas cost more than one large
        for (int i = 0; i < changed.Count; i++) changed[i] = Cells.ToPixels(changed[i]);
        return changed;
    }

    int InView(int x, int y) => (y - seen.Top) * columns + x - seen.Left;

    /// <summary>Takes the changed cells of a row, in runs; a run as wide as one right above it makes that one higher.</summary>
    int JoinRow(int y)
    {
        int count = 0;
        for (int x = seen.Left; x < seen.Right; x++)
        {
            if (!Renew(x, y)) continue;
            int left = x;
            while (x + 1 < seen.Right && Wrap(x + 1, columns) != 0 && Renew(x + 1, y)) x++;
            count += x + 1 - left;
            int above = Wrap(y, rows) == 0 ? -1 : changed.Count - 1;
            while (above >= 0 && (changed[above].Bottom, changed[above].Left, changed[above].Right) != (y, left, x + 1)) above--;
            if (above >= 0) changed[above] = changed[above] with { Bottom = y + 1 };
            else changed.Add(new(left, y, x + 1, y + 1));
        }
        return count;
    }

    bool Renew(int x, int y)
    {
        ref ulong cell = ref painted[Wrap(y, rows) * columns + Wrap(x, columns)];
        ulong before = cell;
        cell = wanted[InView(x, y)];
        return cell != before;
    }

    /// <summary>An area of the world, cut where the sheet wraps round: up to four. The list is used again by the next question.</summary>
    public List<SKRectI> Pieces(SKRectI area)
    {
        var corner = PlaceOf(area);
        int x = Math.Min(area.Right, area.Left + columns * Cells.Side - corner.Left);
        int y = Math.Min(area.Bottom, area.Top + rows * Cells.Side - corner.Top);
        changed.Clear();
        changed.Add(new(area.Left, area.Top, x, y));
        if (x < area.Right) changed.Add(new(x, area.Top, area.Right, y));
        if (y < area.Bottom) changed.Add(new(area.Left, y, x, area.Bottom));
        if (x < area.Right && y < area.Bottom) changed.Add(new(x, y, area.Right, area.Bottom));
        return changed;
    }

    /// <summary>Where an area of the world lies on the sheet.</summary>
    public SKRectI PlaceOf(SKRectI area) =>
        SKRectI.Create(Wrap(area.Left, columns * Cells.Side), Wrap(area.Top, rows * Cells.Side), area.Width, area.Height);

    static int Wrap(int at, int size) => (at % size + size) % size;

    public void Dispose() => pixels.Dispose();
}
