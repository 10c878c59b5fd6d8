namespace Wemble.ContentBuilder;

/// <summary>
/// Finds targets that can never be collected, and pieces at places where they make the level impossible: they can't leave the board, for
/// example, or let no new tiles in. <see cref="SupplyChecks"/> finds targets of which there are too few.
/// </summary>
static class ReachChecks
{
    public static IEnumerable<Fault> Of(LevelDraft level) =>
        [.. level.Targets.SelectMany(target => CheckTarget(level, target)), .. CheckPieces(level)];

    /// <summary>Reports a target that doesn't exist in this level, or that can't be collected.</summary>
    static IEnumerable<Fault> CheckTarget(LevelDraft level, Target target)
    {
        if (target.Colour >= level.ColourCount)
        {
            string reason = $"the level has {level.ColourCount} colours; write colours={target.Colour + 1}";
            yield return new($"the target {target.Name} never comes: {reason}", target.Line);
        }
        else if (Piece.Placeable.GetValueOrDefault(target.Name) is { Stays: true })
            yield return new($"a {target.Name} never leaves the board: collect what it gives", target.Line);
    }

    /// <summary>Reports pieces at places where they make the level impossible.</summary>
    static IEnumerable<Fault> CheckPieces(LevelDraft level)
    {
        foreach (var (x, y, cell) in level.AllCells())
        {
            if (cell.Piece == null) continue;
            string? problem = FindProblem(level, cell.Piece, x, y);
            if (problem != null) yield return new($"the {cell.Piece.Name} in column {x}, row {y} {problem}", cell.Line);
        }
    }

    /// <returns>What is wrong with a piece at this place, as the end of a sentence. Null if it is all right.</returns>
    static string? FindProblem(LevelDraft level, Piece piece, int x, int y)
    {
        // New tiles come into a column through its spawner. A piece that stays there until the level ends lets none in.
        bool isAboveOtherCells = level.Shape.BottomRow(x) != y;
        bool shutsColumn = piece.Stays && level.Cells[x, y].IsSpawner && isAboveOtherCells;
        if (shutsColumn) return "shuts its column for good: place it lower";
        bool canMakeSpecials = level.CanMake(Piece.Placeable["rocket"]);  // rockets are the first specials
        if (piece.WantsSpecials && !canMakeSpecials)
            return "can only be removed by specials, and the first two levels make none: take another piece";
        return piece.LeavesByExits ? FindProblemBelow(level, piece, x, y) : null;
    }

    /// <summary>
    /// Checks that a piece like a melon can fall out of the board. All columns that it covers must be free below it, and equally deep.
    /// </summary>
    /// <returns>What is wrong, as the end of a sentence. Null if it is all right.</returns>
    static string? FindProblemBelow(LevelDraft level, Piece piece, int x, int y)
    {
        int width = piece.Size[0];
        var columns = Enumerable.Range(x, width).Select(column => WayDown(level, column, y).ToList()).ToList();
        var obstacle = columns.SelectMany(column => column).FirstOrDefault(cell => cell.Piece is { Stays: true });
        if (obstacle != null) return $"never gets past the {obstacle.Piece!.Name} below it: move one of them to another column";
        bool haveUnequalDepth = columns.Exists(column => column.Count != columns[0].Count);
        return haveUnequalDepth ? "lies over columns of unequal depth: move it, or level the board's foot" : null;
    }

    /// <summary>The cells through which a piece falls from here on. It falls across holes, and portals take it to another column.</summary>
    static IEnumerable<CellDraft> WayDown(LevelDraft level, int x, int y)
    {
        while (y < level.Shape.Height)
        {
            if (level.Shape[x, y])
            {
                var cell = level.Cells[x, y];
                yield return cell;
                if (cell.PortalTo != null)
                {
                    (x, y) = cell.PortalTo.Value;
                    continue;
                }
            }
            y++;
        }
    }
}
