using System.Diagnostics;
using Wemble.AdsAnalytics;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>A player's whole way from a new start through many levels, or a game that is killed again and again.</summary>
static class JourneyCommand
{
    const double MostSecondsToKill = 60;

    // A new player begins after so many: who has won everything has little left to lose.
    const int KillsOfOnePlayer = 250;

    public static int Run(Options options)
    {
        if (options.Has("witness")) return Witness.Play(options);
        var watch = Stopwatch.StartNew();
        int kills = options.Int("kills", 0), processes = options.Int("processes", 0);
        if (kills + processes == 0) Travel(options, options.Int("seed", 1), journey => journey.PlayTo(1 + options.Int("levels", 40)));
        for (int killed = 0; killed < kills; killed += KillsOfOnePlayer)
            Travel(options, options.Int("seed", 1) + killed, journey => BeKilled(journey, Math.Min(KillsOfOnePlayer, kills - killed)));
        if (processes > 0) KilledProcesses.Run(processes, options);
        Console.WriteLine($"Nothing is lost, nothing came twice. {watch.Elapsed.TotalSeconds:0.0} s");
        return 0;
    }

    static void Travel(Options options, int seed, Action<Journey> travel)
    {
        string folder = Directory.CreateTempSubdirectory("wemble-journey-").FullName;
        using var trail = options.Has("trail") ? new Trail(options.Text("trail", "")) : null;
        using var world = LocalServices.World.Simulated(new Host.Clock(options.Now, TimeZoneInfo.Utc), seed);
        try
        {
            var journey = new Journey(folder, seed)
            {
                Curiosity = options.Number("curiosity", 0), Distraction = options.Number("distraction", 0),
                Began = run =>
                {
                    run.WithServer(world);
                    run.Get<RewardedVideos>().EndAtOnce = options.Has("videos");
                    if (options.Has("events")) Acts.SwitchEventsOn(run);
                    trail?.Follow(run);
                },
            };
            travel(journey);
            Console.WriteLine($"{journey.Starts} starts, level {journey.Level}, {journey.Played:h\\:mm\\:ss} played");
            Console.WriteLine($"  met: {string.Join(", ", journey.Met.Select(met => $"{met.Key} {met.Value}"))}");
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    static void BeKilled(Journey journey, int kills)
    {
        for (int i = 0; i < kills; i++) journey.PlayUntilKilled(MostSecondsToKill);
    }
}
