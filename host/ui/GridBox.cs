/*
 * Measure makes one cell size from the largest part's width and height and returns the size of the
 * whole grid; ArrangeParts divides the size it is given back into cells. It reuses the list and
 * desired sizes left by Measure, so Measure must run first. Both count only parts in flow, so
 * their row counts agree.
 */
using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts in cells of equal size, row by row. Pinned parts get no cell.</summary>
public sealed class GridBox : Box
{
    public int Columns { get; set; } = 1;
    public float Gap { get; set; }

    public override Vector2 Measure(AvailableSpace space)
    {
        // With 3 columns, a gap of 10 and a width of 320, a cell gets (320 - 20) / 3 = 100.
        float cellWidth = (space.Width - Gap * (Columns - 1)) / Columns;
        var cellSize = Vector2.Zero;
        int partCount = 0;
        foreach (var layout in CollectParts())
        {
            if (!layout.IsInFlow) continue;
            partCount++;
            // Only parts that fill their cell get exactly its width.
            var cellSpace = new AvailableSpace(cellWidth, space.Height, IsWidthExact: space.IsWidthExact && layout.Fills);
            cellSize = Vector2.Max(cellSize, layout.Measure(cellSpace));
        }
        // Zero rows would make the height below negative by one gap.
        if (partCount == 0) return default;

        if (space.IsWidthExact) cellSize.X = cellWidth;
        int rows = RowCountFor(partCount);
        return new(cellSize.X * Columns + Gap * (Columns - 1), cellSize.Y * rows + Gap * (rows - 1));
    }

    protected override void ArrangeParts(Vector2 size)
    {
        int partCount = 0;
        foreach (var layout in PartsToArrange)
        {
            if (layout.IsInFlow) partCount++;
        }
        if (partCount == 0) return;

        int rows = RowCountFor(partCount);
        var gap = new Vector2(Gap);
        var cellWithGap = (size + gap) / new Vector2(Columns, rows);  // one gap is added, because the last cell has none
        var cellSize = cellWithGap - gap;
        int index = 0;
        foreach (var layout in PartsToArrange)
        {
            if (!layout.IsInFlow) continue;
            // With 3 columns, index 4 gives column 1, row 1.
            int column = index % Columns, row = index / Columns;
            var partSize = layout.Fills ? cellSize : layout.DesiredSize;
            float x = column * (cellSize.X + Gap) + HorizontalOffset(layout, partSize.X, cellSize.X);
            float y = row * (cellSize.Y + Gap) + VerticalOffset(layout, partSize.Y, cellSize.Y);
            Place(layout, x, y, partSize, size);
            index++;
        }
    }

    /// <summary>
    /// Rounds up, so that a partly filled row counts: 7 parts in 3 columns give 9 / 3 = 3.
    /// </summary>
    int RowCountFor(int partCount) => (partCount + Columns - 1) / Columns;
}
