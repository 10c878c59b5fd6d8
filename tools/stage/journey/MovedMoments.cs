using System.Collections.Immutable;
using System.Globalization;
using System.Text.RegularExpressions;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Tests that the game soon plays as usual if a date in the save is a month ahead, because it was stored while the clock was wrong. The
/// dates are found by their form, so new ones are tested too.
/// </summary>
/// <param name="onStarted">Called after the start of each game.</param>
sealed partial class MovedMoments(string folder, DateTimeOffset now, int seed, TimeZoneInfo zone, Action<Run> onStarted)
{
    const int DaysAhead = 30;
    const double SecondsOnMap = 12;

    /// <summary>
    /// The days on which the player plays. On the last one, the map must be as usual. The pauses are too short for the greeting that
    /// welcomes a player back.
    /// </summary>
    static readonly ImmutableArray<int> visitDays = [0, 2, 4, 6, 8, 9];

    /// <summary>
    /// Tests each kind of date in the save on its own: moves it a month ahead, as if the player's clock had been wrong, and plays some
    /// days. Throws an exception if the map then doesn't show the usual greetings and icons.
    /// </summary>
    public void Try()
    {
        var values = ReadSaveWithOneHeart();  // with few hearts, the save also contains a date for the next heart
        string usualMapText = PlayAllDays(values);  // the greetings and icons that the map shows on the last day

        var testedValues = StoredValue.OneOfEachKind(values.Where(IsTested));
        var wrongValues = testedValues.SelectMany(MoveEachDate).ToList();  // each has one wrong date

        // Each wrong value is written to the save after the right one, and so replaces it.
        var faults = wrongValues.AsParallel().AsOrdered()
            .Select(wrongValue => (Value: wrongValue, Text: FaultOf([.. values, wrongValue], usualMapText)))
            .Where(fault => fault.Text != null)
            .ToList();
        int daysPlayedAfterEachMove = visitDays[^1];  // the day of the last visit, counted from the first one

        // Prints how many dates were tested, how far each date was moved ahead, and how many days the player then played.
        Console.WriteLine(
            $"  {wrongValues.Count} stored moments, each once {DaysAhead} days ahead, and {daysPlayedAfterEachMove} days with it");
        if (faults.Count == 0) return;
        var lines = faults.Select(fault => $"{fault.Value.Name} = '{Shorten(fault.Value.Content)}': {fault.Text}");
        throw new InvalidOperationException(string.Join('\n', lines));
    }

    /// <returns>The stored values, changed as if the player had just lost all hearts but one.</returns>
    List<StoredValue> ReadSaveWithOneHeart()
    {
        using var run = new Run(new() { StartsAt = now, Zone = zone });
        using var here = run.Enter();
        var save = StoredValue.ReadAll(folder);
        StoredValue.WriteAll(save, run);
        var stock = MainContainer.MetaInventory;
        stock.ClearInfinitHeart();
        stock.Heart = 1;
        stock.HeartLastTime = now;  // from now on, the player waits for the next heart
        return StoredValue.ReadAll(run);
    }

    static bool IsTested(StoredValue value)
    {
        bool mayHaveDate = value.Content is string;
        bool isEndedEvent = value.Name.EndsWith("_last_period", StringComparison.Ordinal);  // with a later date, it rightly runs again
        return mayHaveDate && !isEndedEvent;
    }

    /// <summary>
    /// Finds the dates in a stored text. Returns the value once for each of them, with this date moved ahead. Of several dates with the
    /// same name, it only takes the last.
    /// </summary>
    static IEnumerable<StoredValue> MoveEachDate(StoredValue value)
    {
        string text = (string)value.Content;
        return from sameName in Dates().Matches(text).GroupBy(match => match.Groups["name"].Value)
               let date = sameName.Last().Groups["date"]
               select value with { Content = text[..date.Index] + MoveAhead(date.Value) + text[(date.Index + date.Length)..] };
    }

    // Dates in four forms: as a file time, as seconds since 1970, as 03/20/2027 09:00:00 and as 2027-03-20T09:00:00. In JSON, the name of
    // the property before a date also belongs to the match.
    [GeneratedRegex("""("(?<name>\w+)":"?)?(?<date>(?<!\d)(1[34]\d{16}|1[6-9]\d{8})(?!\d)|\d\d/\d\d/\d{4} \d\d:\d\d:\d\d|20\d\d-\d\d-\d\dT\d\d:\d\d:\d\d)""")]
    private static partial Regex Dates();

    /// <summary>Moves a date ahead, and writes it in the same form as before.</summary>
    static string MoveAhead(string date)
    {
        if (long.TryParse(date, CultureInfo.InvariantCulture, out long number))
        {
            const long SecondsPerDay = 86_400;
            bool isInSeconds = date.Length <= 10;  // otherwise it is a file time
            return $"{number + DaysAhead * (isInSeconds ? SecondsPerDay : TimeSpan.TicksPerDay)}";
        }

        // The other dates have one of two forms: 03/21/2027 09:00:00 and 2027-03-21T09:00:00.
        var later = DateTime.Parse(date, CultureInfo.InvariantCulture).AddDays(DaysAhead);
        return date.Contains('/') ? later.ToString(CultureInfo.InvariantCulture) : later.ToString("s", CultureInfo.InvariantCulture);
    }

    /// <summary>Plays all days with a save that contains a wrong date, and compares the map on the last day with the usual one.</summary>
    /// <param name="usualMapText">What the map shows on the last day if all dates in the save are right.</param>
    /// <returns>What went wrong, in words. Null if the map is as usual.</returns>
    string? FaultOf(List<StoredValue> saveWithWrongDate, string usualMapText)
    {
        try
        {
            string mapText = PlayAllDays(saveWithWrongDate);
            return mapText == usualMapText ? null : $"\n    after {visitDays[^1]} days {mapText}\n    instead of   {usualMapText}";
        }
        catch (Exception e) { return $"{e.GetType().Name}: {e.Message}"; }
    }

    /// <returns>What the map shows on the last day.</returns>
    string PlayAllDays(List<StoredValue> values)
    {
        string map = "";
        using var world = LocalServices.World.Simulated(new Clock(now, zone), seed);
        foreach (int day in visitDays) (map, values) = VisitMap(values, now.AddDays(day), world);
        return map;
    }

    /// <returns>What the map shows, in words, and the player's save after the game has quit.</returns>
    (string Shown, List<StoredValue> Save) VisitMap(List<StoredValue> values, DateTimeOffset at, LocalServices.World world)
    {
        using var run = new Run(new() { Seed = seed, StartsAt = at, Zone = zone, Strict = true, Unseen = true });
        using var here = run.Enter();
        StoredValue.WriteAll(values, run);
        Game.Prepare(run);
        run.WithServer(world);
        onStarted(run);
        var greetings = new List<string>();
        void OnGreeted(string greeting) => greetings.Add(greeting);
        run.Get<MapSockets>().GreetingShown.Add(feature: FeaturesType.DevTools, plug: OnGreeted);
        run.Scenes.Open("Splash");
        var bot = new BotPlayer(run) { StopsAtLevel = 0 };  // plays no level
        bot.PlayUntil(() => StartGate.CanLoadGame && run.Scenes.Active == "Meta");
        bot.PlayFor(SecondsOnMap);

        // An icon that has a mark or shows a number gets an exclamation mark here.
        bool HasNews(MapIcon icon) => icon.IsMarked?.Invoke() == true || icon.Count?.Invoke() > 0;
        var icons = run.Root.FindAllBelow<MapIcon>().Where(icon => icon.Object.ActiveInTree)
            .Select(icon => icon.Object.Name + (HasNews(icon) ? "!" : ""))
            .Order(StringComparer.Ordinal);
        run.TellQuitting();  // the game's features write their last values into the save
        string shown = $"hearts {MainContainer.MetaInventory.Heart}, "
            + $"greetings [{string.Join(' ', greetings.Order(StringComparer.Ordinal))}], icons [{string.Join(' ', icons)}]";
        return (shown, StoredValue.ReadAll(run));
    }

    static string Shorten(object content)
    {
        string text = $"{content}";
        return text.Length > 60 ? text[..60] + "…" : text;
    }
}
