using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts in columns of equal width, row by row. All rows are as high as the highest part.</summary>
public sealed class GridBox : Box
{
    public int Columns { get; set; } = 1;
    public float Gap { get; set; }

    public override Vector2 Measure(AvailableSpace space)
    {
        float cellWidth = (space.Width - Gap * (Columns - 1)) / Columns;
        var cell = Vector2.Zero;
        int count = 0;
        foreach (var layout in CollectParts())
        {
            if (!layout.IsInFlow) continue;
            count++;
            // Only parts that fill their cell get exactly its width.
            var cellSpace = new AvailableSpace(cellWidth, space.Height, IsWidthExact: space.IsWidthExact && layout.Fills);
            cell = Vector2.Max(cell, layout.Measure(cellSpace));
        }
        if (count == 0) return default;

        if (space.IsWidthExact) cell.X = cellWidth;
        int rows = RowsFor(count);
        return new(cell.X * Columns + Gap * (Columns - 1), cell.Y * rows + Gap * (rows - 1));
    }

    protected override void ArrangeParts(Vector2 size)
    {
        int count = 0;
        foreach (var layout in PartsToArrange)
        {
            if (layout.IsInFlow) count++;
        }
        if (count == 0) return;

        int rows = RowsFor(count);
        var gap = new Vector2(Gap);
        var cellWithGap = (size + gap) / new Vector2(Columns, rows);  // one gap is added, because the last cell has none
        var cell = cellWithGap - gap;
        int index = 0;
        foreach (var layout in PartsToArrange)
        {
            if (!layout.IsInFlow) continue;
            int column = index % Columns, row = index / Columns;
            var partSize = layout.Fills ? cell : layout.DesiredSize;
            float x = column * (cell.X + Gap) + HorizontalOffset(layout, partSize.X, cell.X);
            float y = row * (cell.Y + Gap) + VerticalOffset(layout, partSize.Y, cell.Y);
            Place(layout, x, y, partSize, size);
            index++;
        }
    }

    int RowsFor(int count) => (count + Columns - 1) / Columns;
}
