using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>
/// Finds free spots for the pieces of a level, and remembers which cells are taken. The board stays symmetrical: pieces are placed in
/// pairs, one in each half, and a single one goes to the middle column.
/// </summary>
sealed class SpotFinder(Shape shape)
{
    /// <summary>
    /// With at least this many small pieces, the middle column is filled too, so that they form a block without a gap. Fewer pieces look
    /// better as pairs with a gap between them.
    /// </summary>
    const int MinForBlock = 6;

    /// <summary>The words of levels.txt for the part of the board where pieces are placed. After "at", the line names the cells.</summary>
    public static readonly string[] Placings = ["bottom", "top", "centre", "sides", "spread", "at"];

    readonly HashSet<(int X, int Y)> takenCells = [];

    double MiddleX => (shape.Width - 1) / 2.0;
    double MiddleY => (shape.Height - 1) / 2.0;

    /// <summary>Finds spots for so many pieces, and takes their cells.</summary>
    /// <returns>Null if there isn't room for all. Then no cells are taken.</returns>
    public List<Spot>? TakeSpots(Piece piece, string placing, int amount)
    {
        bool isBlock = placing is "centre" or "bottom" && amount >= MinForBlock && piece.Cells.Length == 1;
        var spots = isBlock ? TakeSpots(piece, placing, amount, fillsMiddle: true) : null;
        return spots ?? TakeSpots(piece, placing, amount, fillsMiddle: false);
    }

    /// <param name="fillsMiddle">
    /// True if the middle column is filled like the others. Otherwise only pieces without a twin go there.
    /// </param>
    List<Spot>? TakeSpots(Piece piece, string placing, int amount, bool fillsMiddle)
    {
        var takenBefore = takenCells.ToList();
        var spots = new List<Spot>();
        if (piece.IsSpecial)
        {
            // Specials lie one above the other, so that the player can combine them.
            AddPiecesInMiddleColumn(amount);
        }
        else
        {
            bool isOdd = amount % 2 == 1;
            if (isOdd && !fillsMiddle) AddPiecesInMiddleColumn(1);
            foreach (var (x, y) in CellsInOrder(placing, piece))
            {
                if (spots.Count < amount) AddPieceWithTwin(x, y);
            }
            // Pieces for which there was no free pair of spots go to the middle column too.
            AddPiecesInMiddleColumn(amount - spots.Count);
        }
        if (spots.Count == amount) return spots;
        takenCells.Clear();
        takenCells.UnionWith(takenBefore);
        return null;

        void AddPieceWithTwin(int x, int y)
        {
            // One piece goes to this cell in the left half, and its twin to the same cell in the right half, if both are free.
            var left = new Spot(x, y, IsMirrored: false);
            var right = Mirror(left, piece);
            bool isInMiddle = right.X == x;
            if (isInMiddle)
            {
                // The piece is its own mirror image, so it has no twin.
                if (fillsMiddle && IsFree(left, piece)) Add(left);
                return;
            }
            bool wouldBeTooMany = spots.Count + 2 > amount;
            if (wouldBeTooMany || !IsFree(left, piece) || !IsFree(right, piece)) return;
            Add(left);
            // Two wide pieces can overlap in the middle. Then the right one isn't free any more.
            if (IsFree(right, piece)) Add(right);
            else Remove(left);
        }

        void AddPiecesInMiddleColumn(int maxCount)
        {
            int addedCount = 0;
            foreach (int y in RowsInOrder(placing))
            {
                if (addedCount >= maxCount) return;
                var spot = MiddleOfRow(y, piece);
                if (!IsFree(spot, piece) || !IsAllowedBy(placing, spot, piece)) continue;
                Add(spot);
                addedCount++;
            }
        }

        void Add(Spot spot)
        {
            spots.Add(spot);
            takenCells.UnionWith(spot.Cells(piece));
        }

        void Remove(Spot spot)
        {
            spots.Remove(spot);
            takenCells.ExceptWith(spot.Cells(piece));
        }
    }

    /// <summary>Takes the cells for a piece at this spot.</summary>
    /// <returns>False if one of them is a hole or taken already.</returns>
    public bool TryTake(Spot spot, Piece piece)
    {
        if (!IsFree(spot, piece)) return false;
        takenCells.UnionWith(spot.Cells(piece));
        return true;
    }

    /// <returns>The spot and its mirror image in the other half of the board. In the middle column, only the spot itself.</returns>
    public Spot[] WithTwin(Spot spot, Piece piece)
    {
        var twin = Mirror(spot, piece);
        return twin.X == spot.X ? [spot] : [spot, twin];
    }

    /// <summary>Reads a cell like <c>3,4</c>: column and row, counted from 0 at the top left.</summary>
    public static (int X, int Y)? ParseCell(string text)
    {
        if (text.Split(',') is not [var x, var y]) return null;
        if (!int.TryParse(x, CultureInfo.InvariantCulture, out int column)) return null;
        if (!int.TryParse(y, CultureInfo.InvariantCulture, out int row)) return null;
        return (column, row);
    }

    /// <summary>The spot in the middle of a row, or the nearest one on its right if the piece can't lie exactly in the middle.</summary>
    Spot MiddleOfRow(int y, Piece piece)
    {
        var nearestOnLeft = new Spot((shape.Width - piece.Size[0]) / 2, y, IsMirrored: false);
        return Mirror(nearestOnLeft, piece);
    }

    Spot Mirror(Spot spot, Piece piece)
    {
        // A piece is placed by its left cell. But if it lies on its side, its mirror image is turned around and placed by its right cell.
        int columnsRightOfSpot = piece.IsSideways ? 0 : piece.Size[0] - 1;
        return new(shape.Width - 1 - spot.X - columnsRightOfSpot, spot.Y, IsMirrored: true);
    }

    bool IsFree(Spot spot, Piece piece) => spot.Cells(piece).All(cell => shape[cell.X, cell.Y] && !takenCells.Contains(cell));

    /// <summary>All rows of the board, in the order in which pieces are placed in them.</summary>
    IEnumerable<int> RowsInOrder(string placing)
    {
        var rows = Enumerable.Range(0, shape.Height);
        return placing switch
        {
            "bottom" or "sides" => rows.Reverse(),  // from the bottom up
            "top" => rows,  // from the top down
            _ => rows.OrderBy(y => Math.Abs(y - MiddleY)).ThenByDescending(y => y),  // from the middle row up and down
        };
    }

    /// <summary>
    /// The cells where a piece can begin, in the order in which they are filled. The right half of the board is left out, because each
    /// piece in the left half gets a twin there.
    /// </summary>
    IEnumerable<(int X, int Y)> CellsInOrder(string placing, Piece piece)
    {
        int width = piece.Size[0];
        int lastColumn = (shape.Width - width) / 2;  // a piece that begins there lies in the middle of the board
        var cells =
            from x in Enumerable.Range(0, lastColumn + 1)
            from y in Enumerable.Range(0, shape.Height)
            where shape[x, y] && IsAllowedBy(placing, new(x, y, IsMirrored: false), piece)
            select (X: x, Y: y);
        return placing switch
        {
            "bottom" => cells.OrderByDescending(cell => cell.Y).ThenBy(ColumnsFromMiddle),
            "top" => cells.OrderBy(cell => cell.Y).ThenBy(ColumnsFromMiddle),
            "sides" => cells.OrderByDescending(ColumnsFromMiddle).ThenByDescending(cell => cell.Y),
            "centre" => cells.OrderBy(SquaredDistanceFromMiddle).ThenByDescending(cell => cell.Y),
            // "spread": first the cells in every other row and column, then those between
            _ => cells.OrderBy(cell => IsSpreadCell(cell.X, cell.Y) ? 0 : 1).ThenBy(RowsFromMiddle).ThenBy(ColumnsFromMiddle),
        };

        double ColumnsFromMiddle((int X, int Y) cell) => Math.Abs(cell.X - MiddleX);
        double RowsFromMiddle((int X, int Y) cell) => Math.Abs(cell.Y - MiddleY);
        double SquaredDistanceFromMiddle((int X, int Y) cell) =>
            (cell.X - MiddleX) * (cell.X - MiddleX) + (cell.Y - MiddleY) * (cell.Y - MiddleY);
    }

    /// <summary>
    /// Whether the cell lies in every other row and column. Pieces that are spread over the board go there first, so that each has tiles
    /// around it.
    /// </summary>
    bool IsSpreadCell(int x, int y) => y % 2 == 1 && (int)(MiddleX - x) % 2 == 1;

    /// <summary>
    /// Whether the placing lets a piece lie at this spot. New tiles fall in at the top cell of each column, so pieces only cover it if the
    /// level asks for "top".
    /// </summary>
    bool IsAllowedBy(string placing, Spot spot, Piece piece)
    {
        if (placing == "top") return true;
        bool coversTopCell = spot.Cells(piece).Any(cell => shape.TopRow(cell.X) == cell.Y);
        return !coversTopCell;
    }
}

/// <summary>The place of a piece: the cell that holds its data.</summary>
/// <param name="IsMirrored">
/// Whether the piece is mirrored, like those in the right half of the board. Only frogs, and bottles on their side, then look different.
/// </param>
readonly record struct Spot(int X, int Y, bool IsMirrored)
{
    /// <summary>The cells that the piece covers at this spot.</summary>
    public IEnumerable<(int X, int Y)> Cells(Piece piece)
    {
        int x = X, y = Y;
        int direction = IsMirrored && piece.IsSideways ? -1 : 1;
        return piece.Cells.Select(cell => (x + cell.X * direction, y + cell.Y));
    }
}
