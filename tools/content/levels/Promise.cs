using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// What a level promises to its players: a tap that shows what is fun about the level. It is written so that the stage can recognise it
/// when bots play the level. <c>promise rocket takes 3 balloon</c> means that a rocket collects at least three balloons with one tap.
/// </summary>
/// <param name="TappedThing">What the player taps: a group, a special, a combination of specials, or a tool. "tap": any of them.</param>
/// <param name="Deed">What the tap does. Empty if it is enough that the player makes such a tap.</param>
/// <param name="CountedTarget">What <paramref name="Count"/> counts. Null for all targets, or for tiles of any colour.</param>
/// <param name="Times">How often it happens in one level attempt.</param>
sealed record Promise(Line Line, string TappedThing, string Deed, int Count, Target? CountedTarget, int Times)
{
    static readonly string[] tools = ["trowel", "rake", "pipe"];

    /// <summary>
    /// What the tap can do, in this order: collect items for a target, damage or remove items, help several targets at once, bring new
    /// items to the board, move items through a portal, remove bottles.
    /// </summary>
    static readonly string[] deeds = ["takes", "hits", "serves", "brings", "ferries", "empties"];

    /// <summary>The specials and their combinations, with the game's numbers for them.</summary>
    static readonly Dictionary<string, int> specials = new()
    {
        ["rocket"] = 10, ["bomb"] = 9, ["pinwheel"] = 11,
        ["rocket+rocket"] = 8, ["bomb+bomb"] = 7, ["rocket+bomb"] = 3,
        ["pinwheel+rocket"] = 5, ["pinwheel+bomb"] = 4, ["pinwheel+pinwheel"] = 6,
    };

    static readonly string[] tappedThings = ["tap", "group", "special", "combo", .. specials.Keys, .. tools];

    public bool TapsTool => tools.Contains(TappedThing);
    public bool TapsSpecial => TappedThing is "special" or "combo" || specials.ContainsKey(TappedThing);

    /// <summary>
    /// Reads a line like <c>promise rocket takes 4 crate times=2</c>: in this level, players can tap a rocket and collect at least four
    /// crates, and do that twice.
    /// </summary>
    /// <returns>Null if the line is no promise. That is reported as a mistake.</returns>
    public static Promise? Read(Line line, BuildContext context)
    {
        string tappedThing = line.Word(1), deed = line.Word(2), countedThing = line.Word(4);
        bool hasCount = int.TryParse(line.Word(3), CultureInfo.InvariantCulture, out int count) && count > 0;
        int times = (int)line.NumberOption("times", context, otherwise: 1, min: 1, max: 99);
        var promise = new Promise(line, tappedThing, deed, count, Target.Of(countedThing, count, line), times);
        line.RejectUnknownOptions(context);
        bool saysHowMany = hasCount && line.Words.Count == 5;  // like "promise rocket takes 4 crate"
        string? fault = promise.FindFault(countedThing, saysHowMany);
        if (fault == null) return promise;
        line.AddMistake(context, fault);
        return null;
    }

    /// <summary>
    /// Returns what is wrong with the promise, or null. The author of a level promises what players can do there with one tap. For example,
    /// <c>promise rocket takes 4 crate</c> means that players can tap a rocket and collect four crates. The deed is <c>takes</c>.
    /// </summary>
    /// <param name="countedThing">What the promise counts, like "crate".</param>
    /// <param name="saysHowMany">Whether the promise has a number and a thing to count, like "4 crate".</param>
    string? FindFault(string countedThing, bool saysHowMany)
    {
        bool canBeTapped = tappedThings.Contains(TappedThing);
        if (!canBeTapped) return $"the player can't tap '{TappedThing}'; there are {string.Join(", ", tappedThings)}";
        if (Deed == "")
        {
            if (TapsSpecial) return null;  // "promise rocket" is complete: it promises that players get a rocket in this level
            // "promise group" promises nothing, because players find groups in every level.
            return $"every game has a {TappedThing}: say what it does, like: promise {TappedThing} takes 4 crate";
        }
        if (!deeds.Contains(Deed)) return $"'{Deed}' is unknown here; there are {string.Join(", ", deeds)}";
        if (!saysHowMany) return $"write how many of what: promise {TappedThing} {Deed} 3 {ExampleFor(Deed)}";
        if (CanCount(countedThing)) return null;
        return $"nothing {Deed} '{countedThing}'; write it like: promise {TappedThing} {Deed} {Count} {ExampleFor(Deed)}";
    }

    /// <summary>Whether the promise can count this thing. Some deeds can only count one thing: the one in their example.</summary>
    bool CanCount(string thing) => Deed switch
    {
        "serves" or "empties" => thing == ExampleFor(Deed),
        "ferries" => CountedTarget != null || thing == ExampleFor(Deed),
        _ => CountedTarget != null,
    };

    static string ExampleFor(string deed) =>
        deed switch { "serves" => "targets", "empties" => "bottle", "ferries" => "tiles", _ => "balloon" };

    /// <summary>The promise as the stage reads it. The game's <c>Promise</c> explains the names.</summary>
    public JsonObject ToJson() => new()
    {
        ["Words"] = string.Join(' ', Line.Words.Skip(1)) + (Times > 1 ? $", {Times} times" : ""),
        ["By"] = specials.ContainsKey(TappedThing) ? "special" : TappedThing,
        ["Special"] = specials.GetValueOrDefault(TappedThing),
        ["Deed"] = Deed == "" ? "plays" : Deed,
        ["Count"] = Count,
        ["Of"] = CountedTarget?.Item ?? 0,
        ["Times"] = Times,
    };
}
