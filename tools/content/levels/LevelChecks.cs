namespace Wemble.ContentBuilder;

/// <summary>What would make a level unfair, endless or impossible, each with what to write instead.</summary>
static class LevelChecks
{
    const int MostTargets = 4, PairsPerColour = 7;

    public static IEnumerable<string> Of(LevelDraft level) =>
        [.. Moves(level), .. Targets(level), .. Refills(level), .. Layers(level), .. Supplies(level), .. FirstMove(level), .. Portals(level)];

    static IEnumerable<string> Moves(LevelDraft level)
    {
        if (level.Moves <= 0) yield return "the level has no moves: write moves=20";
    }

    static IEnumerable<string> Targets(LevelDraft level)
    {
        if (level.Targets.Count is 0 or > MostTargets) yield return $"{level.Targets.Count} targets: name 1 to {MostTargets}";
        foreach (var twice in level.Targets.GroupBy(t => t.Item).Where(g => g.Count() > 1))
            yield return $"the target {twice.First().Name} is listed twice: write one with the sum";
        foreach (var target in level.Targets)
        {
            if (target.Count <= 0) yield return $"the target {target.Name} wants {target.Count}: write 1 or more";
            if (target.Colour >= level.Colours) yield return $"the target {target.Name} never comes: the level has {level.Colours} colours";
        }
    }

    static IEnumerable<string> Refills(LevelDraft level)
    {
        foreach (double easing in (double[])[1, 1.5, 2])
            if (!level.Refills(easing).Exists(e => e is { IsPlainColour: true, Cap: 0, IsLocked: false, Weight: > 1 }))
                yield return "the refill list can refuse everything: let fewer pieces fall in";
    }

    static IEnumerable<string> Layers(LevelDraft level)
    {
        foreach (var (x, y, cell) in level.AllCells())
            if (cell.Piece is { } piece && (cell.Layer < piece.Layers.Least || cell.Layer > piece.Layers.Most))
                yield return $"{piece.Name} in column {x}, row {y} can't take so many hits: write hits=1 to {piece.Layers.Most}";
    }

    /// <summary>Each target must be there often enough, or come again.</summary>
    static IEnumerable<string> Supplies(LevelDraft level)
    {
        foreach (var target in level.Targets.Where(target => !IsEndless(level, target)))
        {
            int there = level.AllCells().Sum(c => Gives(c.Cell, target));
            if (there < target.Count) yield return $"the target {target.Name} wants {target.Count}, but the board gives {there}";
        }
    }

    static bool IsEndless(LevelDraft level, Target target)
    {
        bool Has(params int[] contents) => level.AllCells().Any(c => c.Cell.Piece is { } piece && contents.Contains(piece.Content));
        return target.Colour != null || level.Falling.Exists(piece => piece.Item == target.Item) || target.Item switch
        {
            9 or 10 or 11 => true,  // specials are made by playing
            Target.Ladybug => Has(Piece.All["hat"].Content),
            Target.Bubble => Has(Piece.Frog, Piece.Bucket),
            Target.Balloon => Has(Piece.Pump),
            Target.Watermelon => Has(Piece.Watermelon),
            _ => false,
        };
    }

    static int Gives(CellDraft cell, Target target) => cell.Piece is not { } piece ? 0 : target.Item switch
    {
        Target.Egg => piece.Content == Piece.Lights ? cell.Layer : 0,
        Target.Yarn => cell.Balls.Count,
        _ => piece.Item == target.Item ? 1 : 0,
    };

    /// <summary>Enough free pairs side by side that a first board without any group all but never comes.</summary>
    static IEnumerable<string> FirstMove(LevelDraft level)
    {
        if (level.AllCells().Any(c => c.Cell.Piece is { IsSpecial: true })) yield break;
        int pairs = level.AllCells().Sum(c => !c.Cell.IsFreeTile ? 0 : (IsFree(c.X + 1, c.Y) ? 1 : 0) + (IsFree(c.X, c.Y + 1) ? 1 : 0));
        if (pairs < level.Colours * PairsPerColour)
            yield return $"only {pairs} pairs of free tiles: a first board may have no group; lay a special or fewer pieces";

        bool IsFree(int x, int y) => level.Shape[x, y] && level.Cells[x, y].IsFreeTile;
    }

    static IEnumerable<string> Portals(LevelDraft level)
    {
        foreach (var (x, y, cell) in level.AllCells())
            if (cell.PortalTo is var (toX, toY) && (toX <= x || !level.Shape[toX, toY])) yield return $"the stream of column {x} ends nowhere: give the board a gap=column";
    }
}
