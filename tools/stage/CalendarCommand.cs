using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>Prints the server's events of the coming weeks.</summary>
static class CalendarCommand
{
    public static int Run(Options options)
    {
        using var world = World.Simulated(new Clock(options.Now, TimeZoneInfo.Utc), options.Int("seed", 1));
        foreach (var (name, it) in Between(world, options.Now, options.Now.AddDays(7 * options.Int("weeks", 6))).OrderBy(found => found.It.Start))
            Console.WriteLine($"{it.Start:ddd yyyy-MM-dd HH:mm} to {it.End:ddd MM-dd HH:mm}  {name} {it.Id}");
        return 0;
    }

    public static IEnumerable<(string Name, Occurrence It)> Between(World world, DateTimeOffset from, DateTimeOffset to)
    {
        foreach (var known in CalendarFeature.AllEvents)
            for (var moment = from; moment < to; moment = moment.AddDays(1))
                while (known.At(world, moment) is { } it && it.Start < to && it.End > moment)
                {
                    yield return (known.Name, it);
                    moment = it.End;
                }
    }
}
