using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>
/// Where pieces go: in mirror pairs, in the order of a placing, an odd one in the middle column. A spot is the cell that holds
/// a piece's data, left of the middle or on it.
/// </summary>
sealed class Places(Shape shape)
{
    // Fewer than this look better as pairs; more fill the middle too, or a blob would have a seam.
    const int Blob = 6;

    public static readonly string[] Placings = ["bottom", "top", "centre", "sides", "spread", "at"];

    readonly HashSet<(int X, int Y)> taken = [];

    double MiddleX => (shape.Width - 1) / 2.0;
    double MiddleY => (shape.Height - 1) / 2.0;

    /// <summary>Null when they don't all fit.</summary>
    public List<Spot>? Take(Piece piece, string placing, int amount)
    {
        bool isBlob = placing is "centre" or "bottom" && amount >= Blob && piece.Cells.Length == 1;
        return (isBlob ? Take(piece, placing, amount, fillsMiddle: true) : null) ?? Take(piece, placing, amount, fillsMiddle: false);
    }

    List<Spot>? Take(Piece piece, string placing, int amount, bool fillsMiddle)
    {
        var before = taken.ToList();
        var spots = new List<Spot>();
        if (piece.IsSpecial) TakeMiddle();
        else
        {
            if (amount % 2 == 1 && !fillsMiddle) TakeMiddle(most: 1);
            foreach (var (x, y) in Ordered(placing, piece))
                if (spots.Count < amount) TakePair(x, y, singles: fillsMiddle);
            TakeMiddle();
        }
        if (spots.Count == amount) return spots;
        taken.Clear();
        taken.UnionWith(before);
        return null;

        void TakePair(int x, int y, bool singles)
        {
            var left = new Spot(x, y, IsRight: false);
            var right = Mirror(left, piece);
            if (right.X == x)
            {
                if (singles && IsFree(left, piece)) Put(left);
            }
            else if (spots.Count + 2 <= amount && IsFree(left, piece) && IsFree(right, piece))
            {
                Put(left);
                if (IsFree(right, piece)) Put(right);
                else Remove(left);
            }
        }

        void TakeMiddle(int most = int.MaxValue)
        {
            int width = piece.Cells.Max(c => c.X) + 1, x = (shape.Width - width + 1) / 2;
            foreach (int y in Rows(placing))
                if (spots.Count < amount && most > 0 && IsFree(new(x, y, true), piece) && (placing == "top" || !CoversTop(x, y, piece)))
                {
                    Put(new(x, y, true));
                    most--;
                }
        }

        void Put(Spot spot)
        {
            spots.Add(spot);
            taken.UnionWith(spot.Cells(piece));
        }

        void Remove(Spot spot)
        {
            spots.Remove(spot);
            taken.ExceptWith(spot.Cells(piece));
        }
    }

    /// <summary>False where one of its cells is missing or taken: no two pieces ever share a cell.</summary>
    public bool TryTake(Spot spot, Piece piece)
    {
        if (!IsFree(spot, piece)) return false;
        taken.UnionWith(spot.Cells(piece));
        return true;
    }

    /// <summary>A spot in the middle has none.</summary>
    public Spot[] WithTwin(Spot spot, Piece piece) => Mirror(spot, piece) is var twin && twin.X != spot.X ? [spot, twin] : [spot];

    /// <summary>From <c>3,4</c>: column and row, counted from 0 at the top left.</summary>
    public static (int X, int Y)? CellOf(string text) =>
        text.Split(',') is [var x, var y] && int.TryParse(x, CultureInfo.InvariantCulture, out int column)
            && int.TryParse(y, CultureInfo.InvariantCulture, out int row) ? (column, row) : null;

    Spot Mirror(Spot spot, Piece piece) =>
        new(shape.Width - 1 - spot.X - (spot.IsSideways(piece) ? 0 : piece.Cells.Max(c => c.X)), spot.Y, IsRight: true);

    bool IsFree(Spot spot, Piece piece) => spot.Cells(piece).All(c => shape[c.X, c.Y] && !taken.Contains(c));

    IEnumerable<int> Rows(string placing)
    {
        var rows = Enumerable.Range(0, shape.Height);
        return placing switch
        {
            "bottom" or "sides" => rows.Reverse(),
            "top" => rows,
            _ => rows.OrderBy(y => Math.Abs(y - MiddleY)).ThenByDescending(y => y),
        };
    }

    IEnumerable<(int X, int Y)> Ordered(string placing, Piece piece)
    {
        int width = piece.Cells.Max(c => c.X) + 1;
        var left = from x in Enumerable.Range(0, (int)((shape.Width - width) / 2.0) + 1)
                   from y in Enumerable.Range(0, shape.Height)
                   where shape[x, y] && (placing == "top" || !CoversTop(x, y, piece))
                   select (X: x, Y: y);
        return placing switch
        {
            "bottom" => left.OrderByDescending(c => c.Y).ThenByDescending(c => c.X),
            "top" => left.OrderBy(c => c.Y).ThenByDescending(c => c.X),
            "sides" => left.OrderBy(c => c.X).ThenByDescending(c => c.Y),
            "centre" => left.OrderBy(c => Distance(c.X, c.Y)).ThenByDescending(c => c.Y),
            _ => left.OrderBy(c => IsOdd(c.X, c.Y) ? 0 : 1).ThenBy(c => Math.Abs(c.Y - MiddleY)).ThenByDescending(c => c.X),
        };
    }

    /// <summary>Every other row and column, so that each piece has tiles around it.</summary>
    bool IsOdd(int x, int y) => y % 2 == 1 && (int)(MiddleX - x) % 2 == 1;

    double Distance(int x, int y) => (x - MiddleX) * (x - MiddleX) + (y - MiddleY) * (y - MiddleY);

    /// <summary>What fills a column's top cell shuts the column.</summary>
    bool CoversTop(int x, int y, Piece piece) => piece.Cells.Any(c => shape.Top(x + c.X) == y + c.Y);
}

/// <summary>The cell with a piece's data. Pieces right of the middle are mirrored.</summary>
readonly record struct Spot(int X, int Y, bool IsRight)
{
    /// <summary>Lies on its side, neck inward; only bottles do.</summary>
    public bool IsSideways(Piece piece) => piece.Cells is [_, (1, 0)];

    public IEnumerable<(int X, int Y)> Cells(Piece piece)
    {
        var (x, y, turn) = (X, Y, IsRight && IsSideways(piece) ? -1 : 1);
        return piece.Cells.Select(c => (x + c.X * turn, y + c.Y));
    }
}
