namespace Wemble.ContentBuilder;

/// <summary>Promises that their level can't keep in any game. How often it keeps the others, the stage counts.</summary>
static class PromiseChecks
{
    public static IEnumerable<Fault> Of(LevelDraft level)
    {
        if (level.Fun == "") yield return new("say what is fun here: fun \"break the floor open\"");
        if (level.Promise is not { } promise) yield return new("promise a tap that shows the fun, like: promise rocket takes 4 crate");
        else if ((Player(level, promise) ?? Deed(level, promise)) is { } words) yield return new(words, promise.Line);
    }

    static string? Player(LevelDraft level, Promise promise)
    {
        if (promise.IsByTool) return level.FreeTool == promise.By ? null : $"nobody has a {promise.By} here: write a lesson free={promise.By}";
        if (!promise.IsBySpecial) return null;
        return promise.By.Split('+').Select(name => Piece.All.GetValueOrDefault(name, Piece.All["rocket"]))
            .FirstOrDefault(special => !level.Makes(special) && !level.Has(special.Name)) is { } missing
            ? $"level {level.Number} makes no {missing.Name} yet: place one, or promise something else" : null;
    }

    static string? Deed(LevelDraft level, Promise promise)
    {
        var (count, item, name) = (promise.Count, promise.Of?.Item, promise.Of?.Name);
        int placed = level.AllCells().Count(c => c.Cell.Piece is { } piece && piece.Item == item);
        int wanted = level.Targets.Where(target => target.Item == item).Sum(target => target.Count);
        return promise.Deed switch
        {
            "takes" when wanted < count * promise.Times => $"the level collects only {wanted} {name}: promise fewer, or another target",
            "hits" or "empties" when placed < count => $"the board has only {placed} {name}: place more or promise fewer",
            "serves" when level.Targets.Count < count => $"the level has only {level.Targets.Count} targets: promise fewer",
            "ferries" when !level.HasStream => "nothing is ferried without portals: write stream=yes",
            "ferries" when name != null && placed == 0 => $"there is no {name} to ferry: place one",
            "brings" when !level.Brings(name!) && !(Piece.All.GetValueOrDefault(name!) is { IsSpecial: true } special && level.Makes(special))
                && !(name == "grass" && placed > 0) => $"nothing brings a {name} here: let it fall in, or place what makes it",
            _ => null,
        };
    }
}
