namespace Wemble.ContentBuilder;

/// <summary>
/// Finds promises that a level can't keep, whoever plays it. How often the other promises are kept is measured with bots.
/// </summary>
static class PromiseChecks
{
    /// <summary>Every level must say what is fun about it, and promise a tap that shows this. The promise must be possible.</summary>
    public static IEnumerable<Fault> Of(LevelDraft level)
    {
        if (level.Fun == "") yield return new("say what is fun here: fun \"break the floor open\"");
        var promise = level.Promise;
        if (promise == null)
        {
            yield return new("promise a tap that shows the fun, like: promise rocket takes 4 crate");
            yield break;
        }
        string? message = FindMissingTool(level, promise) ?? FindMissingSpecial(level, promise) ?? FindImpossibleDeed(level, promise);
        if (message != null) yield return new(message, promise.Line);
    }

    /// <summary>
    /// Reports a promise with a tool that players don't get in this level, like <c>promise rake hits 13 crate</c> if no lesson gives them a
    /// rake.
    /// </summary>
    static string? FindMissingTool(LevelDraft level, Promise promise)
    {
        if (!promise.TapsTool) return null;
        string tool = promise.TappedThing;
        return level.FreeTool == tool ? null : $"nobody has a {tool} here: write a lesson free={tool}";
    }

    /// <summary>
    /// The author of a level promises what players can do there, for example with a rocket. Reports the promise if players can't make a
    /// rocket in this level, and none lies on the board either.
    /// </summary>
    static string? FindMissingSpecial(LevelDraft level, Promise promise)
    {
        if (!promise.TapsSpecial) return null;
        // "rocket+bomb" needs both. "special" and "combo" aren't names of specials: they need a rocket, the simplest one.
        foreach (string name in promise.TappedThing.Split('+'))
        {
            var special = Piece.Placeable.GetValueOrDefault(name, Piece.Placeable["rocket"]);
            if (!level.CanMake(special) && !level.Has(special.Name))
                return $"level {level.Number} makes no {special.Name} yet: place one, or promise something else";
        }
        return null;
    }

    /// <summary>
    /// The author of a level promises what players can do there. For example, <c>promise rocket takes 4 crate times=2</c> means that
    /// players can tap two rockets, and collect four crates with each tap. Reports impossible promises. The one in the example is
    /// impossible if the level's target is only six crates.
    /// </summary>
    static string? FindImpossibleDeed(LevelDraft level, Promise promise)
    {
        int count = promise.Count;

        var countedThing = promise.CountedTarget;  // crates, in the example. Null for "serves 3 targets" and "ferries 5 tiles".
        int? item = countedThing?.Item;
        string? name = countedThing?.Name;

        // Both numbers are 0 if countedThing is null.
        int placed = level.AllCells().Count(c => c.Cell.Piece != null && c.Cell.Piece.Item == item);
        int wanted = level.Targets.Where(target => target.Item == item).Sum(target => target.Count);

        int takenByAllTaps = count * promise.Times;
        return promise.Deed switch
        {
            // Each tap collects pieces for a target. All taps together can't collect more than the target asks for.
            "takes" when wanted < takenByAllTaps => $"the level collects only {wanted} {name}: promise fewer, or another target",

            // Each tap damages or removes pieces. One tap can't reach more than the board has.
            "hits" or "empties" when placed < count => $"the board has only {placed} {name}: place more or promise fewer",

            // Each tap helps several targets at once.
            "serves" when level.Targets.Count < count => $"the level has only {level.Targets.Count} targets: promise fewer",

            // Each tap moves pieces through portals. A level has portals if its first line says stream=yes.
            "ferries" when !level.HasPortals => "nothing is ferried without portals: write stream=yes",
            "ferries" when name != null && placed == 0 => $"there is no {name} to ferry: place one",

            // Each tap brings new pieces onto the board.
            "brings" when name == "grass" && placed > 0 => null,  // grass grows
            "brings" when !CanBring(level, name!) => $"nothing brings a {name} here: let it fall in, or place what makes it",
            _ => null,
        };
    }

    /// <summary>Whether new pieces of this kind can come onto the board.</summary>
    static bool CanBring(LevelDraft level, string name)
    {
        if (level.HasEndlessSupplyOf(name)) return true;
        var piece = Piece.Placeable.GetValueOrDefault(name);
        return piece is { IsSpecial: true } && level.CanMake(piece);
    }
}
