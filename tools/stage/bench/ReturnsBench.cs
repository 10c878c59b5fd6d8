using System.Diagnostics;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Measures how long the finished town takes to open, and how much memory is lost when the player returns to it twenty times.
/// </summary>
static class ReturnsBench
{
    public const string Row = "returns";
    const int ReturnsToMap = 20, WarmUpReturns = 2;

    public static Dictionary<string, double> Measure()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        Sights.OpenTown(run);
        run.Play(3);
        var openingTimes = new List<double>();
        long memoryBefore = 0;
        for (int i = -WarmUpReturns; i < ReturnsToMap; i++)
        {
            // The first returns to the map load things that then stay in memory. So the comparison begins after them.
            if (i == 0) memoryBefore = GC.GetTotalMemory(forceFullCollection: true);
            var levelLoading = Sights.OpenLevel(run, 1);
            run.PlayUntil(() => levelLoading.IsDone);
            run.Play(1);
            openingTimes.Add(MeasureMapOpening(run));
            run.Play(3);
        }
        double medianOpeningTime = openingTimes.Order().ElementAt(openingTimes.Count / 2);
        return new()
        {
            // The game reads pictures when it draws them, and nothing is drawn here.
            ["ms to build the map, without reading pictures"] = Math.Round(medianOpeningTime),
            [$"MB more after {ReturnsToMap} returns"] = Math.Round((GC.GetTotalMemory(forceFullCollection: true) - memoryBefore) / 1e6, 2),
        };
    }

    /// <returns>
    /// How many milliseconds a player would wait: the time that the work really takes, and the frames' time on the simulated clock.
    /// </returns>
    static double MeasureMapOpening(Run run)
    {
        long start = Stopwatch.GetTimestamp();
        double simulatedStart = run.Clock.Real;
        var map = run.Scenes.Open("Meta");
        run.PlayUntil(() => map.IsDone && MetaContainer.MetaGameController!.IsMapInitialized);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds + (run.Clock.Real - simulatedStart) * 1000;
    }
}
