using System.Collections.Immutable;
using System.Globalization;
using System.Text.RegularExpressions;
using Wemble.DevTools;
using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Takes a profile and goes on with it for a week, again and again, each time with another of its stored moments a month ahead, as after a wrong
/// clock. It looks at the values for them, not at a list. At the end of the week the map must greet and offer as it does without that.
/// </summary>
sealed partial class MovedMoments(string folder, DateTimeOffset now, int seed, TimeZoneInfo zone, Action<Run> began)
{
    const int DaysAhead = 30;
    const double SecondsOnTheMap = 12;

    /// <summary>The days on which they play. No wait is longer than the last, and never are they away for so long that they would be welcomed back.</summary>
    static readonly ImmutableArray<int> visits = [0, 2, 4, 6, 8, 9];

    public void Try()
    {
        var values = WithFewHearts();
        string[] usual = Live(values);
        // Periods that are over are no wait: one that is moved ahead rightly runs again.
        var moments = values.Where(value => value.Held is string && !value.Name.EndsWith("_last_period", StringComparison.Ordinal));
        var moved = moments.GroupBy(value => Numbers().Replace(value.Name, "")).Select(alike => alike.Last()).SelectMany(Move).ToList();
        var faults = moved.AsParallel().AsOrdered().Select(value => (value, FaultOf([.. values, value], usual))).Where(one => one.Item2 != null).ToList();
        Console.WriteLine($"  {moved.Count} stored moments, each once {DaysAhead} days ahead, and {visits[^1]} days with it");
        if (faults.Count > 0) throw new InvalidOperationException(string.Join('\n', faults.Select(fault => $"{fault.value.Name} = '{Short(fault.value.Held)}': {fault.Item2}")));
    }

    /// <summary>The next one is on its way.</summary>
    List<StoredValue> WithFewHearts()
    {
        using var run = new Run(new() { StartsAt = now, Zone = zone });
        using var here = run.Enter();
        StoredValue.Put(StoredValue.ReadAll(folder), run);
        var stock = MainContainer.MetaInventory;
        stock.ClearInfinitHeart();
        (stock.Heart, stock.HeartLastTime) = (1, now);
        return StoredValue.ReadAll(run);
    }

    static string Short(object held) => $"{held}" is { Length: > 60 } text ? text[..60] + "…" : $"{held}";

    /// <summary>Of moments with the same name in one text, the last.</summary>
    static IEnumerable<StoredValue> Move(StoredValue value)
    {
        string text = (string)value.Held;
        return from moment in Moments().Matches(text).GroupBy(match => match.Groups["name"].Value).Select(alike => alike.Last().Groups["moment"])
               select value with { Held = text[..moment.Index] + Later(moment.Value) + text[(moment.Index + moment.Length)..] };
    }

    static string Later(string moment) =>
        long.TryParse(moment, CultureInfo.InvariantCulture, out long number) ? $"{number + DaysAhead * (moment.Length > 10 ? TimeSpan.TicksPerDay : 86_400)}"
        : moment.Contains('/') ? DateTime.Parse(moment, CultureInfo.InvariantCulture).AddDays(DaysAhead).ToString(CultureInfo.InvariantCulture)
        : DateTime.Parse(moment, CultureInfo.InvariantCulture).AddDays(DaysAhead).ToString("s", CultureInfo.InvariantCulture);

    string? FaultOf(List<StoredValue> values, string[] usual)
    {
        try
        {
            string[] days = Live(values);
            return days[^1] == usual[^1] ? null : $"\n    after {visits[^1]} days {days[^1]}\n    instead of   {usual[^1]}";
        }
        catch (Exception e) { return $"{e.GetType().Name}: {e.Message}"; }
    }

    /// <returns>What the map shows, day by day.</returns>
    string[] Live(List<StoredValue> values)
    {
        string[] days = new string[visits.Length];
        using var world = LocalServices.World.Simulated(new Clock(now, zone), seed);
        foreach (var (i, day) in visits.Index()) (days[i], values) = LiveADay(values, now.AddDays(day), world);
        return days;
    }

    (string Sight, List<StoredValue> Left) LiveADay(List<StoredValue> values, DateTimeOffset at, LocalServices.World world)
    {
        using var run = new Run(new() { Seed = seed, StartsAt = at, Zone = zone, Strict = true, Unseen = true });
        using var here = run.Enter();
        StoredValue.Put(values, run);
        Game.Prepare(run);
        run.WithServer(world);
        began(run);
        var greetings = new List<string>();
        run.Get<MapSockets>().Greeted.Add(FeaturesType.Story, greetings.Add);
        run.Scenes.Open("Splash");
        var traveller = new Traveller(run) { StopsAtLevel = 0 };
        traveller.PlayUntil(() => StartGate.CanLoadGame && run.Scenes.Active == "Meta");
        traveller.PlayFor(SecondsOnTheMap);
        var icons = run.Root.FindAllBelow<MapIcon>().Where(icon => icon.Object.ActiveInTree)
            .Select(icon => icon.Object.Name + (icon.IsMarked?.Invoke() == true || icon.Count?.Invoke() > 0 ? "!" : "")).Order(StringComparer.Ordinal);
        run.TellQuitting();
        return ($"hearts {MainContainer.MetaInventory.Heart}, greetings [{string.Join(' ', greetings.Order(StringComparer.Ordinal))}], icons [{string.Join(' ', icons)}]", StoredValue.ReadAll(run));
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Numbers();

    // File times, seconds since 1970, and both forms of dates, with the name that stands before them in a record.
    [GeneratedRegex("""("(?<name>\w+)":"?)?(?<moment>(?<!\d)(1[34]\d{16}|1[6-9]\d{8})(?!\d)|\d\d/\d\d/\d{4} \d\d:\d\d:\d\d|20\d\d-\d\d-\d\dT\d\d:\d\d:\d\d)""")]
    private static partial Regex Moments();
}
