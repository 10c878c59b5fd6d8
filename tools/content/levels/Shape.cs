namespace Wemble.ContentBuilder;

/// <summary>Which cells a board has; row 0 is the top one.</summary>
sealed class Shape
{
    readonly bool[,] cells;

    public Shape(int width, int height)
    {
        (Width, Height) = (width, height);
        cells = new bool[width, height];
    }

    public Shape(Shape from) : this(from.Width, from.Height) => Array.Copy(from.cells, cells, cells.Length);

    public int Width { get; }
    public int Height { get; }
    public bool this[int x, int y] { get => x >= 0 && x < Width && y >= 0 && y < Height && cells[x, y]; set => cells[x, y] = value; }

    public int? Top(int x) => Enumerable.Range(0, Height).Where(y => this[x, y]).Cast<int?>().FirstOrDefault();
    public int? Bottom(int x) => Enumerable.Range(0, Height).Where(y => this[x, y]).Cast<int?>().LastOrDefault();

    public static Shape Full(int width, int height)
    {
        var shape = new Shape(width, height);
        shape.Set(0, 0, width, height, exists: true);
        return shape;
    }

    public void Set(int left, int top, int width, int height, bool exists)
    {
        for (int x = left; x < left + width; x++)
            for (int y = top; y < top + height; y++)
                if (x >= 0 && x < Width && y >= 0 && y < Height) cells[x, y] = exists;
    }

    /// <summary>Steps at each corner: so many cells off the outermost row, one less off the next.</summary>
    public void CutCorners(int steps)
    {
        for (int y = 0; y < steps; y++)
            foreach (int row in (ReadOnlySpan<int>)[y, Height - 1 - y])
            {
                Set(0, row, steps - y, 1, exists: false);
                Set(Width - steps + y, row, steps - y, 1, exists: false);
            }
    }

    /// <summary>A block of missing cells in the middle columns, as high as it says and this far above the bottom.</summary>
    public void CutMiddle(int width, int height, int above) =>
        Set((Width - width) / 2, Height - above - height, width, height, exists: false);
}
