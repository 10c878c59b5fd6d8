namespace Wemble.ContentBuilder;

/// <summary>What is wrong and what to write instead.</summary>
/// <param name="Line">The line to mend; null: the level's first.</param>
readonly record struct Fault(string Words, Line? Line = null);

/// <summary>What would make a level malformed, unfair or endless. Whether it can be won: <see cref="ReachChecks"/>.</summary>
static class LevelChecks
{
    public const int MostTargets = 4, MostColumns = 13, MostRows = 9;
    const int PairsPerColour = 7;

    public static IEnumerable<Fault> Of(LevelDraft level) =>
    [
        .. Frame(level), .. Targets(level), .. Refills(level), .. Layers(level), .. FirstMove(level), .. Portals(level),
        .. ReachChecks.Of(level), .. PromiseChecks.Of(level),
    ];

    static IEnumerable<Fault> Frame(LevelDraft level)
    {
        if (level.Moves <= 0) yield return new("the level has no moves: write moves=20");
        if (level.Shape.Width > MostColumns || level.Shape.Height > MostRows)
            yield return new($"the board is too large for the screen: write {MostColumns}x{MostRows} at most");
    }

    static IEnumerable<Fault> Targets(LevelDraft level)
    {
        if (level.Targets.Count is 0 or > MostTargets)
            yield return new($"{level.Targets.Count} targets: name 1 to {MostTargets}, like: collect 20 red 8 crate", level.Targets.LastOrDefault()?.Line);
        foreach (var twice in level.Targets.GroupBy(t => t.Item).Where(g => g.Count() > 1))
            yield return new($"the target {twice.First().Name} is listed twice: write one with the sum", twice.Last().Line);
        foreach (var target in level.Targets.Where(target => target.Count <= 0))
            yield return new($"the target {target.Name} wants {target.Count}: write 1 or more", target.Line);
    }

    static IEnumerable<Fault> Refills(LevelDraft level)
    {
        if (level.Bends.Any(bend => !level.Refills(bend).Exists(e => e is { IsPlainColour: true, Cap: 0, IsLocked: false, Weight: > 1 })))
            yield return new("the refill list has no plain colour left and can refuse everything: let fewer pieces fall in");
    }

    static IEnumerable<Fault> Layers(LevelDraft level)
    {
        foreach (var (_, _, cell) in level.AllCells())
            if (cell.Piece is { } piece && (cell.Layer < piece.Layers[0] || cell.Layer > piece.Layers[1]))
                yield return new($"{piece.Name} can't take that number of hits: write hits=1 to {piece.Layers[1]}", cell.Line);
    }

    /// <summary>Enough free pairs side by side that a first board without any group all but never comes.</summary>
    static IEnumerable<Fault> FirstMove(LevelDraft level)
    {
        if (level.AllCells().Any(c => c.Cell.Piece is { IsSpecial: true })) yield break;
        int pairs = level.AllCells().Sum(c => !c.Cell.IsFreeTile ? 0 : (IsFree(c.X + 1, c.Y) ? 1 : 0) + (IsFree(c.X, c.Y + 1) ? 1 : 0));
        if (pairs < level.Colours * PairsPerColour)
            yield return new($"only {pairs} pairs of free tiles: a first board may have no group; lay a special or fewer pieces");

        bool IsFree(int x, int y) => level.Shape[x, y] && level.Cells[x, y].IsFreeTile;
    }

    /// <summary>Each leads to the right, so none can lead in a circle.</summary>
    static IEnumerable<Fault> Portals(LevelDraft level)
    {
        foreach (var (x, _, cell) in level.AllCells())
            if (cell.PortalTo is var (toX, toY) && (toX <= x || !level.Shape[toX, toY]))
                yield return new($"the stream of column {x} ends nowhere: give the board an odd width and gap=column");
    }
}
