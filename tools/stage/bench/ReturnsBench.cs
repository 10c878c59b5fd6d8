using System.Diagnostics;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>How long the finished town takes to build, and what twenty returns to it from a level leave behind.</summary>
static class ReturnsBench
{
    public const string Row = "returns";
    const int Returns = 20, WarmUp = 2;

    public static Dictionary<string, double> Measure()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        Sights.OpenTown(run);
        run.Play(3);
        var builds = new List<double>();
        long before = 0;
        for (int i = -WarmUp; i < Returns; i++)
        {
            if (i == 0) before = GC.GetTotalMemory(forceFullCollection: true);
            var level = Sights.OpenLevel(run, 1);
            run.PlayUntil(() => level.IsDone);
            run.Play(1);
            builds.Add(Build(run));
            run.Play(3);
        }
        return new()
        {
            ["ms to build the map, without reading pictures"] = Math.Round(builds.Order().ElementAt(builds.Count / 2)),
            [$"MB more after {Returns} returns"] = Math.Round((GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6, 2),
        };
    }

    /// <summary>The work, and the frames that a player waits for beside it.</summary>
    static double Build(Run run)
    {
        var (start, began) = (Stopwatch.GetTimestamp(), run.Clock.Real);
        var map = run.Scenes.Open("Meta");
        run.PlayUntil(() => map.IsDone && MetaContainer.MetaGameController!.IsMapInitialized);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds + (run.Clock.Real - began) * 1000;
    }
}
