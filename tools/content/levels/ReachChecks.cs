namespace Wemble.ContentBuilder;

/// <summary>Targets that can't be reached: never made, or with their way blocked for good. Whether there are enough: <see cref="SupplyChecks"/>.</summary>
static class ReachChecks
{
    public static IEnumerable<Fault> Of(LevelDraft level) => [.. level.Targets.SelectMany(target => NeverCollected(level, target)), .. Pieces(level)];

    static IEnumerable<Fault> NeverCollected(LevelDraft level, Target target)
    {
        if (target.Colour >= level.Colours)
            yield return new($"the target {target.Name} never comes: the level has {level.Colours} colours; write colours={target.Colour + 1}", target.Line);
        else if (Piece.All.GetValueOrDefault(target.Name) is { Stays: true })
            yield return new($"a {target.Name} never leaves the board: collect what it gives", target.Line);
    }

    static IEnumerable<Fault> Pieces(LevelDraft level)
    {
        foreach (var (x, y, cell) in level.AllCells())
            if (cell.Piece is { } piece && Hindrance(level, piece, x, y) is { } words)
                yield return new($"the {piece.Name} in column {x}, row {y} {words}", cell.Line);
    }

    static string? Hindrance(LevelDraft level, Piece piece, int x, int y)
    {
        if (piece.Stays && level.Cells[x, y].IsSpawner && level.Shape.Bottom(x) != y) return "shuts its column for good: place it lower";
        if (piece.WantsSpecials && !level.Makes(Piece.All["rocket"])) return "goes by specials only, and the first two levels make none: take another piece";
        if (!piece.LeavesByExits) return null;
        var ways = piece.Cells.Where(c => c.Y == 0).Select(c => WayDown(level, x + c.X, y).ToList()).ToList();
        if (ways.SelectMany(way => way).FirstOrDefault(cell => cell.Piece is { Stays: true }) is { } blocked)
            return $"never gets past the {blocked.Piece!.Name} below it: move one of them to another column";
        return ways.Exists(way => way.Count != ways[0].Count) ? "lies over columns of unequal depth: move it, or level the board's foot" : null;
    }

    /// <summary>Across holes and through portals.</summary>
    static IEnumerable<CellDraft> WayDown(LevelDraft level, int x, int y)
    {
        for (; y < level.Shape.Height; y++)
        {
            if (!level.Shape[x, y]) continue;
            yield return level.Cells[x, y];
            if (level.Cells[x, y].PortalTo is var (toX, toY)) (x, y) = (toX, toY - 1);
        }
    }
}
