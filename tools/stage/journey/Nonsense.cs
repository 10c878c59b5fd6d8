using System.Reflection;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>
/// Starts the game again and again with the same save. Each time, another stored value in it is replaced by nonsense. The player may lose
/// what this value stood for, but nothing else.
/// </summary>
/// <param name="triesAll">True: tries all kinds of nonsense for each value. False: only one, which is drawn at random.</param>
/// <param name="onStarted">Called after the start of each game. Gives it a server.</param>
sealed class Nonsense(string folder, DateTimeOffset now, int seed, bool triesAll, Action<Run> onStarted)
{
    const double MaxSecondsOnMap = 45;

    static readonly object[] forNumbers = [-7, int.MaxValue, "☃"], forFractions = [-7f, float.MaxValue, "☃"],
        forTexts = ["☃{", "", "null", "[null]", "{}", "-1", "2650467743999999999"];  // the last one is the latest possible date

    /// <summary>
    /// Starts the game many times, each time with another stored value replaced by nonsense. Throws an exception if the player has lost
    /// more than this value.
    /// </summary>
    public void Try()
    {
        var values = StoredValue.ReadAll(folder);
        var usualBelongings = StartWithUnchangedSave(values);
        var chance = new Random(seed);

        var spoilt = StoredValue.OneOfEachKind(values)
            .SelectMany(value => NonsenseFor(value, chance).Select(nonsense => value with { Content = nonsense }))
            .ToList();

        var results = spoilt.AsParallel().AsOrdered().Select(value => FaultOf(value, values, usualBelongings));
        string[] faults = [.. results.OfType<string>()];  // leaves out the nulls, which mean that all is well
        Console.WriteLine($"  {values.Count} stored values, {spoilt.Count} starts with one of them spoilt");
        if (faults.Length > 0) throw new InvalidOperationException(string.Join('\n', faults));
    }

    /// <returns>What the player has.</returns>
    Belongings StartWithUnchangedSave(List<StoredValue> values)
    {
        var (atStart, afterOpeningIcons) = StartAndOpenIcons(values);

        // Opening the icons must cost nothing. Otherwise the test couldn't tell what a senseless value in the save costs the player.
        if (KindsLost(afterOpeningIcons, atStart) > 0)
            throw new InvalidOperationException($"Looking around costs something: {afterOpeningIcons} instead of {atStart}");
        return atStart;
    }

    object[] NonsenseFor(StoredValue value, Random chance)
    {
        object[] kinds = value.Content switch { string => forTexts, float => forFractions, _ => forNumbers };
        return triesAll ? kinds : chance.GetItems(kinds, 1);
    }

    /// <param name="spoilt">A value with nonsense in it. It is written to the save after the right one, and so replaces it.</param>
    /// <param name="usualBelongings">What the player has if no value is spoilt.</param>
    /// <returns>What the player has lost besides this value, or the exception. Null if all is well.</returns>
    string? FaultOf(StoredValue spoilt, List<StoredValue> values, Belongings usualBelongings)
    {
        try
        {
            // One kind of belongings may be lost: the spoilt value may be the number of coins, for example, and then the coins are gone.
            var (atStart, afterOpeningIcons) = StartAndOpenIcons([.. values, spoilt]);
            foreach (var belongings in (Belongings[])[atStart, afterOpeningIcons])
            {
                if (KindsLost(belongings, usualBelongings) > 1)
                    return $"{spoilt.Name} = '{spoilt.Content}': {belongings} instead of {usualBelongings}";
            }
            return null;
        }
        catch (Exception e)
        {
            string? place = e.StackTrace?.Split('\n').FirstOrDefault(line => line.Contains("Wemble"))?.Trim();
            return $"{spoilt.Name} = '{spoilt.Content}': {e.GetType().Name}: {e.Message} {place}";
        }
    }

    /// <summary>Of how many kinds the player has less than before. Hearts don't count.</summary>
    static int KindsLost(Belongings has, Belongings had) => typeof(Belongings).GetProperties(BindingFlags.Public | BindingFlags.Instance)
        .Count(kind => kind.Name != nameof(Belongings.Hearts) && kind.GetValue(has) is int left && left < (int)kind.GetValue(had)!);

    /// <summary>Starts the game with this save. The player then opens every icon of the map.</summary>
    /// <returns>What the player has before and after that.</returns>
    (Belongings Before, Belongings After) StartAndOpenIcons(List<StoredValue> values)
    {
        using var run = new Run(new() { Seed = seed, StartsAt = now, Strict = true, Unseen = true });
        using var here = run.Enter();
        StoredValue.WriteAll(values, run);
        Game.Prepare(run);
        onStarted(run);
        var before = Belongings.Now;
        run.Scenes.Open("Splash");
        var bot = new BotPlayer(run) { OpensIcons = true, StopsAtLevel = 0 };  // plays no level
        bot.PlayUntil(() => StartGate.CanLoadGame && run.Scenes.Active == "Meta"
            && (bot.HasSeenAllIcons || run.Clock.Time > MaxSecondsOnMap));
        return (before, After: Belongings.AtNextStart);  // with the coins that the game still owes the player
    }
}
