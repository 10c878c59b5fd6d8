using System.Numerics;

namespace Wemble.Board;

/// <summary>Finds the outline around some cells. Pairs of whole numbers count in cells, vectors in pixels. Y grows downwards.</summary>
sealed class CellOutline
{
    public const float CellPixels = 128;

    /// <summary>One side of a cell.</summary>
    /// <param name="End">The corner where the side ends. Sides go clockwise around their cell.</param>
    readonly record struct Side((int X, int Y) Cell, (int X, int Y) End);

    /// <summary>The corners of each closed line. There are several lines if the cells don't all touch, or if they have holes.</summary>
    readonly List<List<Vector2>> rings;

    /// <param name="margin">The distance of the board's upper left corner from the left and the upper edge of the picture.</param>
    public CellOutline(IEnumerable<Cell> cells, float margin)
    {
        var sides = FindOuterSides(cells.Select(cell => (cell.X, cell.Y)).ToHashSet());
        rings = [.. JoinSides(sides).Select(ring => ring.ConvertAll(corner => corner + new Vector2(margin)))];
    }

    /// <param name="grown">How many pixels the shape is larger than the cells, on all sides.</param>
    public Shape Shape(float grown, float cornerRadius) => new(rings.Select(ring => Grow(ring, grown)), cornerRadius);

    /// <summary>Finds the sides of the cells that no other cell shares.</summary>
    /// <returns>The sides by the corner where they start.</returns>
    static Dictionary<(int X, int Y), List<Side>> FindOuterSides(HashSet<(int X, int Y)> cells)
    {
        var sides = new Dictionary<(int, int), List<Side>>();
        foreach (var cell in cells)
        {
            var (x, y) = cell;
            AddOuterSide(neighbour: (x, y - 1), start: (x, y), new Side(cell, End: (x + 1, y)));
            AddOuterSide(neighbour: (x + 1, y), start: (x + 1, y), new Side(cell, End: (x + 1, y + 1)));
            AddOuterSide(neighbour: (x, y + 1), start: (x + 1, y + 1), new Side(cell, End: (x, y + 1)));
            AddOuterSide(neighbour: (x - 1, y), start: (x, y + 1), new Side(cell, End: (x, y)));
        }
        return sides;

        void AddOuterSide((int, int) neighbour, (int, int) start, Side side)
        {
            if (cells.Contains(neighbour)) return;  // a side between two cells isn't part of the outline
            if (!sides.TryGetValue(start, out var sidesFromHere))
            {
                sidesFromHere = [];
                sides[start] = sidesFromHere;
            }
            sidesFromHere.Add(side);
        }
    }

    /// <summary>Joins the sides to closed rings, and leaves out the corners where a ring just goes straight on.</summary>
    static IEnumerable<List<Vector2>> JoinSides(Dictionary<(int X, int Y), List<Side>> sides)
    {
        while (sides.Count > 0)
        {
            var ring = new List<Vector2>();
            var start = sides.Keys.First();
            var corner = start;
            (int X, int Y) direction = default;
            (int X, int Y)? lastCell = null;
            do
            {
                // If two cells touch only at this corner, two sides start here. Take the side of the last cell, so that the ring doesn't
                // cross over to the other cell.
                var side = TakeSide(sides, corner, preferredCell: lastCell);
                var nextDirection = (side.End.X - corner.X, side.End.Y - corner.Y);
                if (nextDirection != direction) ring.Add(new Vector2(corner.X, corner.Y) * CellPixels);
                direction = nextDirection;
                corner = side.End;
                lastCell = side.Cell;
            }
            while (corner != start);

            // The search may have begun in the middle of a straight line. Then the first point is no corner.
            if (IsStraight(ring[^1], ring[0], ring[1])) ring.RemoveAt(0);
            yield return ring;
        }
    }

    /// <summary>
    /// Removes a side that starts at the corner, and returns it. If two cells touch only at this corner, a side of each cell starts there.
    /// Then the side of the preferred cell is taken, so that the outline doesn't cross over to the other cell.
    /// </summary>
    static Side TakeSide(Dictionary<(int X, int Y), List<Side>> sides, (int X, int Y) corner, (int X, int Y)? preferredCell)
    {
        var candidates = sides[corner];
        int index = candidates.FindIndex(side => side.Cell == preferredCell);
        if (index < 0) index = 0;  // no side of this cell starts here, so take any
        var side = candidates[index];
        candidates.RemoveAt(index);
        if (candidates.Count == 0) sides.Remove(corner);
        return side;
    }

    static bool IsStraight(Vector2 a, Vector2 b, Vector2 c) => (a.X == b.X && b.X == c.X) || (a.Y == b.Y && b.Y == c.Y);

    /// <summary>Moves each corner outwards, away from both of its sides.</summary>
    static List<Vector2> Grow(List<Vector2> ring, float pixels)
    {
        var grown = new List<Vector2>(ring.Count);
        for (int i = 0; i < ring.Count; i++)
        {
            var previous = ring[(i + ring.Count - 1) % ring.Count];
            var corner = ring[i];
            var next = ring[(i + 1) % ring.Count];
            grown.Add(corner + (Outward(previous, corner) + Outward(corner, next)) * pixels);
        }
        return grown;
    }

    /// <summary>The direction that leads out of the cells from a side.</summary>
    static Vector2 Outward(Vector2 from, Vector2 to)
    {
        var direction = Vector2.Normalize(to - from);
        return new(direction.Y, -direction.X);
    }
}
