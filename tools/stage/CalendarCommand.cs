using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary><c>stage calendar</c>: lists the events that the local server offers in the coming weeks.</summary>
static class CalendarCommand
{
    public static int Run(Options options)
    {
        using var world = World.Simulated(new Clock(options.Now, TimeZoneInfo.Utc), options.Int("seed", 1));
        var end = options.Now.AddDays(7 * options.Int("weeks", 6));
        foreach (var (name, period) in PeriodsBetween(world, options.Now, end).OrderBy(found => found.Period.Start))
            Console.WriteLine($"{period.Start:ddd yyyy-MM-dd HH:mm} to {period.End:ddd MM-dd HH:mm}  {name} {period.Id}");
        return 0;
    }

    /// <summary>Finds all periods of all events that lie in this time, also those that begin before it or end after it.</summary>
    static IEnumerable<(string Name, EventPeriod Period)> PeriodsBetween(World world, DateTimeOffset from, DateTimeOffset to)
    {
        foreach (var liveEvent in CalendarFeature.AllEvents)
        {
            // At() finds the period that runs at this time, or else the next one. The search goes on where that period ends.
            var time = from;
            while (liveEvent.At(world, time) is { } period && period.Start < to)
            {
                yield return (liveEvent.Name, period);
                time = period.End;
            }
        }
    }
}
