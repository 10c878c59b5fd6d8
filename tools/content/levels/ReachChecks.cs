namespace Wemble.ContentBuilder;

/// <summary>Targets that can't be reached: too few on the board, never made, or with their way blocked for good.</summary>
static class ReachChecks
{
    public static IEnumerable<Fault> Of(LevelDraft level) => [.. level.Targets.SelectMany(target => Supply(level, target)), .. Pieces(level)];

    static IEnumerable<Fault> Supply(LevelDraft level, Target target)
    {
        var piece = Piece.All.GetValueOrDefault(target.Name);
        if (target.Colour >= level.Colours)
            yield return new($"the target {target.Name} never comes: the level has {level.Colours} colours; write colours={target.Colour + 1}", target.Line);
        else if (piece is { Stays: true })
            yield return new($"a {target.Name} never leaves the board: collect what it gives", target.Line);
        else if (!IsEndless(level, target, piece) && level.AllCells().Sum(c => Gives(c.Cell, target)) is var there && there < target.Count)
            yield return new($"the target {target.Name} wants {target.Count}, but the board gives {there}: place more or collect fewer", target.Line);
    }

    static bool IsEndless(LevelDraft level, Target target, Piece? piece) =>
        target.Colour != null || (piece is { IsSpecial: true } && level.Makes(piece)) || level.Brings(target.Name) || target.Name switch
        {
            "ladybug" => level.Has("hat"),
            "watermelon" => level.Has("watermelon"),  // each that leaves lets the next one in
            _ => false,
        };

    static int Gives(CellDraft cell, Target target) => cell.Piece is not { } piece ? 0 : target.Name switch
    {
        "egg" => piece.Name == "lights" ? cell.Layer : 0,
        "yarn" => cell.Balls.Count,
        "bubble" when piece.Name == "bucket" => 9,  // its own cell and all around it
        _ => piece.Item == target.Item ? 1 : 0,
    };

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
