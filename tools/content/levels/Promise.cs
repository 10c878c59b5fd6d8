using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// The fun of a level as one tap that the stage can recognise: who plays (<c>rocket</c>), and what comes of it
/// (<c>takes 3 balloon</c>).
/// </summary>
/// <param name="Deed">Empty where playing it is all that is promised.</param>
/// <param name="Of">Null for <c>serves</c>, and for tiles of any colour.</param>
sealed record Promise(Line Line, string By, string Deed, int Count, Target? Of, int Times)
{
    static readonly string[] tools = ["trowel", "rake", "pipe"];
    static readonly string[] deeds = ["takes", "hits", "serves", "brings", "ferries", "empties"];

    /// <summary>With the numbers that the game has for specials and combos.</summary>
    static readonly Dictionary<string, int> specials = new()
    {
        ["rocket"] = 10, ["bomb"] = 9, ["pinwheel"] = 11,
        ["rocket+rocket"] = 8, ["bomb+bomb"] = 7, ["rocket+bomb"] = 3,
        ["pinwheel+rocket"] = 5, ["pinwheel+bomb"] = 4, ["pinwheel+pinwheel"] = 6,
    };

    static readonly string[] players = ["tap", "group", "special", "combo", .. specials.Keys, .. tools];

    public bool IsByTool => tools.Contains(By);
    public bool IsBySpecial => By is "special" or "combo" || specials.ContainsKey(By);

    public static Promise? Read(Line line, BuildContext context)
    {
        var (by, deed, thing) = (line.Word(1), line.Word(2), line.Word(4));
        bool isCounted = int.TryParse(line.Word(3), CultureInfo.InvariantCulture, out int count) && count > 0;
        var promise = new Promise(line, by, deed, count, Target.Of(thing, count, line), (int)line.NumberOption("times", 1, context, 1, 99));
        line.RejectUnknownOptions(context);
        string? fault =
            !players.Contains(by) ? $"'{by}' plays no tap; there are {string.Join(", ", players)}"
            : deed == "" ? promise.IsBySpecial ? null : $"every game has a {by}: say what it does, like: promise {by} takes 4 crate"
            : !deeds.Contains(deed) ? $"'{deed}' is unknown here; there are {string.Join(", ", deeds)}"
            : !isCounted || line.Words.Count != 5 ? $"write how many of what: promise {by} {deed} 3 {Example(deed)}"
            : !Suits(deed, thing, promise.Of) ? $"nothing {deed} '{thing}'; write it like: promise {by} {deed} {count} {Example(deed)}"
            : null;
        if (fault == null) return promise;
        line.AddMistake(context, fault);
        return null;
    }

    static bool Suits(string deed, string thing, Target? of) => deed switch
    {
        "serves" or "empties" => thing == Example(deed),
        "ferries" => of != null || thing == Example(deed),
        _ => of != null,
    };

    static string Example(string deed) => deed switch { "serves" => "targets", "empties" => "bottle", "ferries" => "tiles", _ => "balloon" };

    public JsonObject ToJson() => new()
    {
        ["Words"] = string.Join(' ', Line.Words.Skip(1)) + (Times > 1 ? $", {Times} times" : ""),
        ["By"] = specials.ContainsKey(By) ? "special" : By,
        ["Special"] = specials.GetValueOrDefault(By),
        ["Deed"] = Deed == "" ? "plays" : Deed,
        ["Count"] = Count,
        ["Of"] = Of?.Item ?? 0,
        ["Times"] = Times,
    };
}
