using System.Diagnostics;
using System.Globalization;
using Wemble.Desktop;

namespace Wemble.Stage;

/// <summary>Measures how long the game needs for a frame in one situation: one of <see cref="Rows"/>, or any scene by its name.</summary>
static class FrameBench
{
    const int WarmUpFrames = 60, MeasuredFrames = 300;

    /// <summary>A new scene is still fading in during this time.</summary>
    const double SecondsToFadeIn = 4;

    /// <summary>The rows that need running events: three of their dialogs, and all their icons on the map.</summary>
    static readonly string[] eventRows = ["wheel", "claw", "treasure", "icons"];

    public static IEnumerable<string> Rows =>
    [
        "level", "pinwheels", "town", "dragged", "dragged@3.6", "dragged@12", "zooming", "scene", "film", "table", "pass", "shop",
        .. eventRows, "busy",
    ];

    /// <param name="rowAndSize">The row's name. For the town, the camera's size may follow: <c>dragged@12</c>.</param>
    public static Dictionary<string, double> Measure(string rowAndSize, Options options)
    {
        string[] parts = rowAndSize.Split('@');
        string row = parts[0];
        float cameraSize = parts is [_, var size]
            ? float.Parse(size, CultureInfo.InvariantCulture)
            : (float)options.Number("camera", Meta.MapCameraController.UsualSize);
        using var window = new Window("bench", options.Size) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();

        // In real time, the game reads pictures ahead as it does for a player.
        using var run = new Run(new() { Seed = options.Int("seed", 1), RealTime = true });
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.SizeInPixels);
        if (row == "table" || options.Has("sender")) run.WithServer();
        Game.Prepare(run);
        if (options.Has("sender")) AdsAnalytics.AnalyticsSession.Begin(run);
        if (options.Has("events")) Acts.SwitchEventsOn(run);
        if (eventRows.Contains(row)) EventActs.SwitchAllOn(run);
        run.Scenes.Register("busy", BusyScene.Build);
        var scene = row switch
        {
            "level" or "pinwheels" => Sights.OpenLevel(run, options.Int("level", Sights.PinwheelLevel)),
            "town" or "dragged" or "zooming" or "scene" or "film" or "table" or "pass" or "shop" => Sights.OpenTown(run),
            _ when eventRows.Contains(row) => Sights.OpenTown(run),
            _ => run.Scenes.Open(row),
        };
        scene.Preparation?.GetAwaiter().GetResult();  // waits until other threads have read the scene's pictures
        run.PlayUntil(() => scene.IsDone);
        run.Play(SecondsToFadeIn);
        run.Draw += () => canvas.Draw(run);

        if (row == "film" && options.Has("films")) return FilmBench.MeasureMemory(run, canvas, options.Int("films", 30));
        StartMovement(run, row, cameraSize);
        for (int i = 0; i < WarmUpFrames; i++) PlayFrame(run, window, canvas);
        if (row == "pinwheels") Sights.TapPinwheels(run);  // after the warm-up, so that their animation is measured from its start
        return MeasureFrames(run, window, canvas);
    }

    /// <summary>Starts what moves on the screen while this row is measured, such as a dialog that scrolls.</summary>
    static void StartMovement(Run run, string row, float cameraSize)
    {
        if (row is "town" or "dragged" or "zooming")
            Sights.ControlTownCamera(run, cameraSize, movesCamera: row == "dragged", zooms: row == "zooming");
        if (row == "table") ContestActs.ScrollTable(run);
        if (row == "shop") ShopActs.ScrollAllItems(run);
        if (row == "pass") SeasonActs.ScrollTrack(run);
        if (eventRows.Contains(row)) EventActs.StartEventAnimation(run, row);
        if (row == "scene") SceneActs.PlayCrowdedScene();
        if (row == "film") FilmBench.StartFilm(run);
    }

    static Dictionary<string, double> MeasureFrames(Run run, Window window, GlCanvas canvas)
    {
        double[] times = new double[MeasuredFrames], garbage = new double[MeasuredFrames], repaintedShares = new double[MeasuredFrames];
        var processorTimeBefore = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < MeasuredFrames; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            times[i] = PlayFrame(run, window, canvas);
            garbage[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            repaintedShares[i] = run.Get<Drawing>().PaintedPixels / (window.SizeInPixels.X * window.SizeInPixels.Y);
        }
        var processorTime = Environment.CpuUsage.TotalTime - processorTimeBefore;
        Array.Sort(times);
        return new()
        {
            // Other programs that run meanwhile hardly change this figure.
            ["ms of all processors"] = Math.Round(processorTime.TotalMilliseconds / MeasuredFrames, 1),
            ["median ms"] = Math.Round(times[MeasuredFrames / 2], 1),
            ["95 % ms"] = Math.Round(times[MeasuredFrames * 95 / 100], 1),
            ["longest ms"] = Math.Round(times[^1], 1),
            ["share repainted"] = Math.Round(repaintedShares.Average(), 2),
            ["garbage bytes"] = Math.Round(garbage.Average()),
            ["frames with garbage"] = garbage.Count(bytes => bytes > 0),
        };
    }

    /// <returns>The milliseconds that the frame has taken.</returns>
    static double PlayFrame(Run run, Window window, GlCanvas canvas)
    {
        long start = Stopwatch.GetTimestamp();
        run.Step();
        canvas.Finish();
        window.ShowFrame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
