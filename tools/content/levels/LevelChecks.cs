namespace Wemble.ContentBuilder;

/// <summary>A mistake in a level of levels.txt.</summary>
/// <param name="Message">What is wrong, and what to write instead.</param>
/// <param name="Line">The line of levels.txt that is wrong. Null: the first line of the level.</param>
readonly record struct Fault(string Message, Line? Line = null);

/// <summary>Finds mistakes in a level, like missing moves, a board that is too large, or portals that lead nowhere.</summary>
static class LevelChecks
{
    public const int MaxTargets = 4, MaxColumns = 13, MaxRows = 9;

    /// <summary>The least number of pairs of free tiles for each colour, so that a new board almost certainly has a group to tap.</summary>
    const int MinPairsPerColour = 7;

    public static IEnumerable<Fault> Of(LevelDraft level) =>
    [
        .. CheckMovesAndSize(level), .. CheckTargets(level), .. CheckRefills(level), .. CheckHits(level), .. CheckFirstMove(level),
        .. CheckPortals(level), .. ReachChecks.Of(level), .. PromiseChecks.Of(level),
    ];

    static IEnumerable<Fault> CheckMovesAndSize(LevelDraft level)
    {
        if (level.Moves <= 0) yield return new("the level has no moves: write moves=20");
        if (level.Shape.Width > MaxColumns || level.Shape.Height > MaxRows)
            yield return new($"the board is too large for the screen: write {MaxColumns}x{MaxRows} at most");
    }

    static IEnumerable<Fault> CheckTargets(LevelDraft level)
    {
        if (level.Targets.Count is 0 or > MaxTargets)
        {
            var lastLine = level.Targets.LastOrDefault()?.Line;
            yield return new($"{level.Targets.Count} targets: name 1 to {MaxTargets}, like: collect 20 red 8 crate", lastLine);
        }
        foreach (var sameItem in level.Targets.GroupBy(target => target.Item).Where(sameItem => sameItem.Count() > 1))
            yield return new($"the target {sameItem.First().Name} is listed twice: write one with the sum", sameItem.Last().Line);
        foreach (var target in level.Targets.Where(target => target.Count <= 0))
            yield return new($"the target {target.Name} wants {target.Count}: write 1 or more", target.Line);
    }

    /// <summary>
    /// Checks that the refill list can never refuse all its entries. For each difficulty to which the game adjusts the level, one of the
    /// colours must be free to fall at any time.
    /// </summary>
    static IEnumerable<Fault> CheckRefills(LevelDraft level)
    {
        bool canAlwaysRefill = level.Adjustments.All(adjustment =>
            level.Refills(adjustment).Exists(entry => entry is { IsPlainColour: true, CanAlwaysFall: true }));
        if (!canAlwaysRefill)
            yield return new("the refill list has no plain colour left and can refuse everything: let fewer pieces fall in");
    }

    /// <summary>Reports pieces for which the level asks more or fewer hits than is possible, like a crate with <c>hits=9</c>.</summary>
    static IEnumerable<Fault> CheckHits(LevelDraft level)
    {
        foreach (var (_, _, cell) in level.AllCells())
        {
            var piece = cell.Piece;
            if (piece == null) continue;
            bool canTakeHits = piece.CanHaveLayer(cell.Layer);  // the layer stands for the number of hits
            if (!canTakeHits)
                yield return new($"{piece.Name} can't take that number of hits: write hits=1 to {piece.MaxLayer}", cell.Line);
        }
    }

    /// <summary>
    /// Colours are random, so a new board could have no group to tap. With enough pairs of neighbouring free tiles, that almost never
    /// happens.
    /// </summary>
    static IEnumerable<Fault> CheckFirstMove(LevelDraft level)
    {
        bool hasSpecialToTap = level.AllCells().Any(c => c.Cell.Piece is { IsSpecial: true });
        if (hasSpecialToTap) yield break;
        int pairs = 0;
        foreach (var (x, y, cell) in level.AllCells())
        {
            if (!cell.IsFreeTile) continue;
            if (IsFreeTile(x + 1, y)) pairs++;
            if (IsFreeTile(x, y + 1)) pairs++;
        }
        if (pairs < level.ColourCount * MinPairsPerColour)
            yield return new($"only {pairs} pairs of free tiles: a first board may have no group; lay a special or fewer pieces");

        bool IsFreeTile(int x, int y) => level.Shape[x, y] && level.Cells[x, y].IsFreeTile;  // Shape is false outside of the board
    }

    /// <summary>Every portal must lead to an existing cell further right. So tiles can't move in a circle.</summary>
    static IEnumerable<Fault> CheckPortals(LevelDraft level)
    {
        foreach (var (x, _, cell) in level.AllCells())
        {
            if (cell.PortalTo is var (toX, toY) && (toX <= x || !level.Shape[toX, toY]))
                yield return new($"the stream of column {x} ends nowhere: give the board an odd width and gap=column");
        }
    }
}
