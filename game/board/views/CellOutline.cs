using System.Numerics;

namespace Wemble.Board;

/// <summary>The outline of some cells, in picture pixels, y down.</summary>
sealed class CellOutline
{
    public const float CellPixels = 128;
    readonly List<List<Vector2>> rings;

    /// <param name="air">Where the board's upper left corner lies, from the left and from the top.</param>
    public CellOutline(IEnumerable<Cell> cells, float air) =>
        rings = [.. Rings(Sides(cells.Select(cell => (cell.X, cell.Y)).ToHashSet())).Select(ring => ring.ConvertAll(corner => corner + new Vector2(air)))];

    /// <summary>Grown to all sides by some pixels.</summary>
    public Shape Shape(float grown, float round) => new(rings.Select(ring => Grow(ring, grown)), round);

    /// <summary>Clockwise around each cell, without the sides that two cells share: from each corner to where its sides go.</summary>
    static Dictionary<(int X, int Y), List<(int X, int Y)>> Sides(HashSet<(int X, int Y)> cells)
    {
        var sides = new Dictionary<(int, int), List<(int, int)>>();
        foreach (var (x, y) in cells)
        {
            Add(0, -1, (x, y), (x + 1, y));
            Add(1, 0, (x + 1, y), (x + 1, y + 1));
            Add(0, 1, (x + 1, y + 1), (x, y + 1));
            Add(-1, 0, (x, y + 1), (x, y));

            void Add(int right, int down, (int, int) from, (int, int) to)
            {
                if (cells.Contains((x + right, y + down))) return;
                if (!sides.TryGetValue(from, out var ends)) sides[from] = ends = [];
                ends.Add(to);
            }
        }
        return sides;
    }

    static IEnumerable<List<Vector2>> Rings(Dictionary<(int X, int Y), List<(int X, int Y)>> sides)
    {
        while (sides.Count > 0)
        {
            var ring = new List<Vector2>();
            var (start, at) = (sides.Keys.First(), sides.Keys.First());
            (int X, int Y) way = default;
            do
            {
                var next = Take(sides, at, way);
                var onward = (next.X - at.X, next.Y - at.Y);
                if (onward != way) ring.Add(new Vector2(at.X, at.Y) * CellPixels);
                (way, at) = (onward, next);
            }
            while (at != start);
            if (ring.Count > 4 && IsStraight(ring[^1], ring[0], ring[1])) ring.RemoveAt(0);
            yield return ring;
        }
    }

    /// <summary>Where cells touch only at a corner, the ring turns back to its own side.</summary>
    static (int X, int Y) Take(Dictionary<(int X, int Y), List<(int X, int Y)>> sides, (int X, int Y) at, (int X, int Y) way)
    {
        var ends = sides[at];
        int chosen = Math.Max(0, ends.FindIndex(end => (end.X - at.X, end.Y - at.Y) == (-way.Y, way.X)));
        var next = ends[chosen];
        ends.RemoveAt(chosen);
        if (ends.Count == 0) sides.Remove(at);
        return next;
    }

    static bool IsStraight(Vector2 a, Vector2 b, Vector2 c) => (a.X == b.X && b.X == c.X) || (a.Y == b.Y && b.Y == c.Y);

    static List<Vector2> Grow(List<Vector2> ring, float by) =>
        [.. ring.Select((corner, i) => corner + (Outward(ring[(i + ring.Count - 1) % ring.Count], corner) + Outward(corner, ring[(i + 1) % ring.Count])) * by)];

    static Vector2 Outward(Vector2 from, Vector2 to)
    {
        var way = Vector2.Normalize(to - from);
        return new(way.Y, -way.X);
    }
}
