using System.Diagnostics;
using System.Globalization;
using Wemble.Desktop;

namespace Wemble.Stage;

/// <summary>What the frames of one kind of moment cost: a row of the budgets, or any scene by its name.</summary>
static class FrameBench
{
    const int WarmUp = 60, Measured = 300;
    const double Entrance = 4;  // scenes come out of the dark

    public static IEnumerable<string> Rows => ["level", "pinwheels", "town", "dragged", "dragged@3.6", "dragged@12", "zooming", "scene", "film", "table", "pass", "shop", "wheel", "claw", "treasure", "icons", "busy"];

    /// <param name="named">A row of the town may end in the camera's size: <c>dragged@12</c>.</param>
    public static Dictionary<string, double> Measure(string named, Options options)
    {
        string row = named.Split('@')[0];
        float size = named.Split('@') is [_, var given] ? float.Parse(given, CultureInfo.InvariantCulture) : (float)options.Number("camera", 6.88);
        using var window = new Window("bench", options.Size) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = new Run(new() { Seed = options.Int("seed", 1), RealTime = true });  // pages are read ahead as for a player
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        if (row == "table" || options.Has("sender")) run.WithServer();
        Game.Prepare(run);
        if (options.Has("sender")) AdsAnalytics.AnalyticsSession.Begin(run);
        if (options.Has("events")) Acts.SwitchEventsOn(run);
        bool isToy = row is "wheel" or "claw" or "treasure" or "icons";
        if (isToy) EventActs.SwitchAllOn(run);
        run.Scenes.Register("busy", BusyScene.Build);
        var scene = row switch
        {
            "level" or "pinwheels" => Sights.OpenLevel(run, options.Int("level", Sights.PinwheelLevel)),
            "town" or "dragged" or "zooming" or "scene" or "film" or "table" or "pass" or "shop" => Sights.OpenTown(run),
            _ => isToy ? Sights.OpenTown(run) : run.Scenes.Open(row),
        };
        scene.Preparation?.GetAwaiter().GetResult();
        run.PlayUntil(() => scene.IsDone);
        run.Play(Entrance);
        run.Draw += () => canvas.Draw(run);

        if (row is "town" or "dragged" or "zooming") Sights.Roam(run, size, row == "dragged", row == "zooming");
        if (row == "table") ContestActs.ScrollTable(run);
        if (row == "shop") ShopActs.ScrollAllItems(run);
        if (row == "pass") SeasonActs.ScrollTrack(run);
        if (isToy) EventActs.KeepBusy(run, row);
        if (row == "scene") SceneActs.PlayCrowdedScene();
        if (row == "film" && options.Has("films")) return FilmBench.Memory(run, canvas, options.Int("films", 30));
        if (row == "film") FilmBench.Begin(run);
        for (int i = 0; i < WarmUp; i++) Frame(run, window, canvas);
        if (row == "pinwheels") Sights.TapPinwheels(run);
        return Frames(run, window, canvas);
    }

    static Dictionary<string, double> Frames(Run run, Window window, GlCanvas canvas)
    {
        double[] times = new double[Measured], garbage = new double[Measured], painted = new double[Measured];
        var work = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < Measured; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            times[i] = Frame(run, window, canvas);
            garbage[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            painted[i] = run.Get<Drawing>().PaintedPixels / (window.Pixels.X * window.Pixels.Y);
        }
        work = Environment.CpuUsage.TotalTime - work;
        Array.Sort(times);
        return new()
        {
            ["ms of all processors"] = Math.Round(work.TotalMilliseconds / Measured, 1),  // hardly changes with what else runs
            ["median ms"] = Math.Round(times[Measured / 2], 1),
            ["95 % ms"] = Math.Round(times[Measured * 95 / 100], 1),
            ["longest ms"] = Math.Round(times[^1], 1),
            ["share repainted"] = Math.Round(painted.Average(), 2),
            ["garbage bytes"] = Math.Round(garbage.Average()),
            ["frames with garbage"] = garbage.Count(bytes => bytes > 0),
        };
    }

    static double Frame(Run run, Window window, GlCanvas canvas)
    {
        long start = Stopwatch.GetTimestamp();
        run.Step();
        canvas.Finish();
        window.Show();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
