namespace Wemble.ContentBuilder;

/// <summary>
/// Fixes the colours of one group and of the tiles around it, so that a lesson can point at it. All else stays left to chance:
/// boosters replace only such tiles.
/// </summary>
sealed class GroupPainter(LevelDraft level)
{
    static readonly (int X, int Y)[] around = [(-1, 0), (1, 0), (0, -1), (0, 1)];

    /// <summary>The group, the cell to tap first. Null where there is no room.</summary>
    public List<(int X, int Y)>? Near((int X, int Y) place, int size, int colour) =>
        FreeTiles().OrderBy(tile => Distance(tile, place)).Select(tile => Grow(tile, size, c => Distance(c, place))).FirstOrDefault(group => group != null) is { } group
            ? Paint(group, colour) : null;

    /// <summary>
    /// Beside a piece, as near to the middle as there is room. One that leaves a rocket lies no lower than the tapped tile and not
    /// under the piece, so that the rocket comes to lie in the piece's row.
    /// </summary>
    public (List<(int X, int Y)> Group, List<(int X, int Y)> Piece)? Beside(Piece piece, int size, int colour, bool under = false)
    {
        bool leavesRocket = size >= 5;
        foreach (var (x, y, cell) in level.AllCells().Where(c => c.Cell.Piece?.Name == piece.Name).OrderBy(c => Distance((c.X, c.Y), Middle)))
        {
            List<(int X, int Y)> body = [.. level.AllCells().Where(c => (c.X, c.Y) == (x, y) || c.Cell.PartOf == (x, y)).Select(c => (c.X, c.Y))];
            bool IsLevel((int X, int Y) c, int row) => c.Y <= row && !body.Exists(part => part.X == c.X);
            var seeds = body.SelectMany(part => around.Select(step => (X: part.X + step.X, Y: part.Y + step.Y)))
                .Where(c => IsFree(c) && (under ? c.Y > y : !leavesRocket || IsLevel(c, y)))
                .OrderBy(c => Distance(c, Middle));
            foreach (var seed in seeds)
                if (Grow(seed, size, c => Distance(c, seed), c => !leavesRocket || IsLevel(c, seed.Y)) is { } group)
                {
                    if (cell.Balls.Count > 0) colour = Array.IndexOf(Target.CellColours, cell.Balls[0]);
                    if (cell.Colour != 0 && cell.Piece?.Name != "bubble") cell.Colour = Target.CellColours[colour];
                    return (Paint(group, colour), body);
                }
        }
        return null;
    }

    /// <summary>Inside bubbles.</summary>
    public List<(int X, int Y)>? Inside(Piece cover, int size, int colour) =>
        level.AllCells().Where(c => c.Cell.Piece?.Name == cover.Name).OrderBy(c => Distance((c.X, c.Y), Middle))
            .Select(c => Grow((c.X, c.Y), size, next => Distance(next, (c.X, c.Y)), next => level.Cells[next.X, next.Y].Cover == cover.Cover))
            .FirstOrDefault(group => group != null) is { } group ? Paint(group, colour) : null;

    (double X, double Y) Middle => ((level.Shape.Width - 1) / 2.0, (level.Shape.Height - 1) / 2.0);

    static double Distance((double X, double Y) a, (double X, double Y) b) => (a.X - b.X) * (a.X - b.X) + (a.Y - b.Y) * (a.Y - b.Y) * 1.1;

    IEnumerable<(int X, int Y)> FreeTiles() => level.AllCells().Select(c => (c.X, c.Y)).Where(IsFree);

    /// <summary>A tile that may still take any colour.</summary>
    bool IsFree((int X, int Y) c) => level.Shape[c.X, c.Y] && level.Cells[c.X, c.Y] is { IsFreeTile: true, Colour: CellDraft.AnyColour };

    /// <summary>The nearest free neighbours first, so that it becomes a lump and no snake.</summary>
    List<(int X, int Y)>? Grow((int X, int Y) seed, int size, Func<(int, int), double> far, Func<(int X, int Y), bool>? mayTake = null)
    {
        List<(int X, int Y)> group = [seed];
        while (group.Count < size)
        {
            var rim = Neighbours(group).Where(c => IsFree(c) && mayTake?.Invoke(c) != false).OrderBy(c => far(c)).ThenBy(c => c.X).ToList();
            if (rim.Count == 0) return null;
            group.Add(rim[0]);
        }
        return group;
    }

    static IEnumerable<(int X, int Y)> Neighbours(List<(int X, int Y)> group) =>
        group.SelectMany(c => around.Select(step => (c.X + step.X, c.Y + step.Y))).Distinct().Where(c => !group.Contains(c));

    List<(int X, int Y)> Paint(List<(int X, int Y)> group, int colour)
    {
        int next = 0;
        foreach (var (x, y) in group) level.Cells[x, y].Colour = Target.CellColours[colour];
        foreach (var (x, y) in Neighbours(group).Where(IsFree).ToList())
        {
            if (next % level.Colours == colour) next++;
            level.Cells[x, y].Colour = Target.CellColours[next++ % level.Colours];
        }
        return group;
    }
}
