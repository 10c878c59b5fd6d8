namespace Wemble.ContentBuilder;

/// <summary>The shape of a board: which cells exist. Row 0 is the top row.</summary>
sealed class Shape
{
    readonly bool[,] cells;

    /// <summary>Makes a board without any cells.</summary>
    public Shape(int width, int height)
    {
        Width = width;
        Height = height;
        cells = new bool[width, height];
    }

    /// <summary>Makes a copy.</summary>
    public Shape(Shape other) : this(other.Width, other.Height) => Array.Copy(other.cells, cells, cells.Length);

    public int Width { get; }
    public int Height { get; }

    /// <summary>Whether the cell exists. False also outside of the board.</summary>
    public bool this[int x, int y]
    {
        get => IsInside(x, y) && cells[x, y];
        set => cells[x, y] = value;
    }

    bool IsInside(int x, int y) => x >= 0 && x < Width && y >= 0 && y < Height;

    /// <returns>The row of the highest cell in this column. Null if the column has none.</returns>
    public int? TopRow(int x) => Enumerable.Range(0, Height).Where(y => this[x, y]).Cast<int?>().FirstOrDefault();

    /// <returns>The row of the lowest cell in this column. Null if the column has none.</returns>
    public int? BottomRow(int x) => Enumerable.Range(0, Height).Where(y => this[x, y]).Cast<int?>().LastOrDefault();

    /// <summary>Makes a board that has all its cells.</summary>
    public static Shape Full(int width, int height)
    {
        var shape = new Shape(width, height);
        shape.SetRectangle(left: 0, top: 0, width, height, exists: true);
        return shape;
    }

    /// <summary>Adds or removes all cells of a rectangle. It may reach beyond the board.</summary>
    public void SetRectangle(int left, int top, int width, int height, bool exists)
    {
        for (int x = left; x < left + width; x++)
        {
            for (int y = top; y < top + height; y++)
            {
                if (IsInside(x, y)) cells[x, y] = exists;
            }
        }
    }

    /// <summary>
    /// Cuts the corners off in steps. The outermost row loses this many cells at both ends, the next row one less, and so on.
    /// </summary>
    public void CutCorners(int size)
    {
        for (int step = 0; step < size; step++)
        {
            int cellsToCut = size - step;
            foreach (int row in (int[])[step, Height - 1 - step])
            {
                SetRectangle(left: 0, row, cellsToCut, height: 1, exists: false);
                SetRectangle(left: Width - cellsToCut, row, cellsToCut, height: 1, exists: false);
            }
        }
    }

    /// <summary>Cuts a rectangle out of the middle columns.</summary>
    /// <param name="rowsBelow">How many rows remain below it.</param>
    public void CutMiddle(int width, int height, int rowsBelow) =>
        SetRectangle(left: (Width - width) / 2, top: Height - rowsBelow - height, width, height, exists: false);
}
