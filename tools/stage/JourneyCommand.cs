using System.Diagnostics;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>A player's whole way from a new start through many levels, or a game that is killed again and again.</summary>
static class JourneyCommand
{
    const double MostSecondsToKill = 60;

    public static int Run(Options options)
    {
        string folder = Directory.CreateTempSubdirectory("wemble-journey-").FullName;
        try
        {
            var journey = new Journey(folder, options.Int("seed", 1)) { Curiosity = options.Number("curiosity", 0), Distraction = options.Number("distraction", 0) };
            var watch = Stopwatch.StartNew();
            if (options.Has("kills")) BeKilled(journey, options.Int("kills", 1000));
            else journey.PlayTo(1 + options.Int("levels", 40));
            Console.WriteLine($"{journey.Starts} starts, level {journey.Level}, {journey.Played:h\\:mm\\:ss} played in {watch.Elapsed.TotalSeconds:0.0} s: nothing is lost, nothing came twice.");
            Console.WriteLine($"Met: {string.Join(", ", journey.Met.Select(met => $"{met.Key} {met.Value}"))}");
            return 0;
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    static void BeKilled(Journey journey, int kills)
    {
        for (int i = 0; i < kills; i++) journey.PlayUntilKilled(MostSecondsToKill);
    }
}
