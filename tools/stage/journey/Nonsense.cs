using System.Reflection;
using System.Text.RegularExpressions;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>Starts a profile again and again, each time with another of its stored values spoilt: it must lose no more than that one.</summary>
/// <param name="triesAll">All kinds of nonsense for each value; otherwise each seed deals one kind out anew.</param>
/// <param name="began">Gives a run its server.</param>
sealed partial class Nonsense(string folder, DateTimeOffset now, int seed, bool triesAll, Action<Run> began)
{
    const double SecondsOnTheMap = 45;

    static readonly object[] forNumbers = [-7, int.MaxValue, "☃"], forFractions = [-7f, float.MaxValue, "☃"],
        forTexts = ["☃{", "", "null", "[null]", "{}", "-1", "2650467743999999999"];  // the calendar's last moment

    /// <summary>Of names that differ only in their numbers, the last is spoilt.</summary>
    public void Try()
    {
        var values = StoredValue.ReadAll(folder);
        var (whole, after) = Start(values);
        if (KindsLost(after, whole) > 0) throw new InvalidOperationException($"Looking around costs something: {after} instead of {whole}");
        var chance = new Random(seed);
        var spoilt = values.GroupBy(value => Numbers().Replace(value.Name, "")).Select(alike => alike.Last())
            .SelectMany(value => KindsFor(value, chance).Select(kind => value with { Held = kind })).ToList();
        string[] faults = [.. spoilt.AsParallel().AsOrdered().Select(value => FaultOf(value, values, whole)).OfType<string>()];
        Console.WriteLine($"  {values.Count} stored values, {spoilt.Count} starts with one of them spoilt");
        if (faults.Length > 0) throw new InvalidOperationException(string.Join('\n', faults));
    }

    object[] KindsFor(StoredValue value, Random chance)
    {
        object[] kinds = value.Held switch { string => forTexts, float => forFractions, _ => forNumbers };
        return triesAll ? kinds : chance.GetItems(kinds, 1);
    }

    string? FaultOf(StoredValue spoilt, List<StoredValue> values, Belongings whole)
    {
        try
        {
            var (first, last) = Start([.. values, spoilt]);
            var has = KindsLost(first, whole) > 1 ? first : last;
            return KindsLost(has, whole) > 1 ? $"{spoilt.Name} = '{spoilt.Held}': {has} instead of {whole}" : null;
        }
        catch (Exception e) { return $"{spoilt.Name} = '{spoilt.Held}': {e.GetType().Name}: {e.Message} {e.StackTrace?.Split('\n').FirstOrDefault(line => line.Contains("Wemble"))?.Trim()}"; }
    }

    static int KindsLost(Belongings has, Belongings had) => typeof(Belongings).GetProperties(BindingFlags.Public | BindingFlags.Instance)
        .Count(kind => kind.Name != nameof(Belongings.Hearts) && kind.GetValue(has) is int left && left < (int)kind.GetValue(had)!);

    /// <returns>What the player has when the game has started, and when they have looked at every icon of the map.</returns>
    (Belongings First, Belongings Last) Start(List<StoredValue> values)
    {
        using var run = new Run(new() { Seed = seed, StartsAt = now, Strict = true, Unseen = true });
        using var here = run.Enter();
        StoredValue.Put(values, run);
        Game.Prepare(run);
        began(run);
        var has = Belongings.Now;
        run.Scenes.Open("Splash");
        var traveller = new Traveller(run) { OpensIcons = true, StopsAtLevel = 0 };
        traveller.PlayUntil(() => StartGate.CanLoadGame && run.Scenes.Active == "Meta" && (traveller.HasSeenAllIcons || run.Clock.Time > SecondsOnTheMap));
        return (has, Belongings.Due);
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Numbers();
}
