using System.Numerics;

namespace Wemble.Host;

/// <summary>Parts in equal columns, row by row. All rows are as high as the highest.</summary>
public sealed class GridBox : Box
{
    public int Columns { get; set; } = 1;
    public float Gap { get; set; }

    public override Vector2 Measure(AvailableSpace room)
    {
        float width = (room.Width - Gap * (Columns - 1)) / Columns;
        var cell = Vector2.Zero;
        int count = 0;
        foreach (var one in Seats)
        {
            if (!one.IsInFlow) continue;
            count++;
            cell = Vector2.Max(cell, one.Measure(new(width, room.Height, room.Exact && one.Fills)));
        }
        if (room.Exact) cell.X = width;
        int columns = room.Exact ? Columns : Math.Min(Columns, count), rows = RowsFor(count);
        return count == 0 ? default : new(cell.X * columns + Gap * (columns - 1), cell.Y * rows + Gap * (rows - 1));
    }

    protected override void ArrangeSeats(Vector2 size)
    {
        int count = 0;
        foreach (var one in SeatsToArrange)
            if (one.IsInFlow) count++;
        if (count == 0) return;
        int rows = RowsFor(count);
        var cell = (size + new Vector2(Gap)) / new Vector2(Columns, rows) - new Vector2(Gap);
        int index = 0;
        foreach (var one in SeatsToArrange)
        {
            if (!one.IsInFlow) continue;
            var own = one.Fills ? cell : one.DesiredSize;
            float x = index % Columns * (cell.X + Gap) + OffsetForSide(one, own.X, cell.X), y = index / Columns * (cell.Y + Gap) + (cell.Y - own.Y) * one.VerticalShare;
            Place(one, x, y, own, size);
            index++;
        }
    }

    int RowsFor(int count) => (count + Columns - 1) / Columns;
}
