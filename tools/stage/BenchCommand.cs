/*
 * Plays scenes in a real window, times their frames and prints the figures as one JSON object. Run
 * passes one dictionary through either EveningBench or MeasureBudgets, and each part adds its own
 * entries. Measure builds a new window, canvas and run for each scene, lets the scene settle, then
 * takes frame times, allocations and processor time over the same frames. The figures are printed
 * only when all parts are done, so without a window there is just the message and exit code 1.
 */
using System.Diagnostics;
using System.Text.Json;
using Wemble.Desktop;
using Wemble.DevTools;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>Measures what the budgets ask for, on a real window. Without a screen: xvfb-run -s "-screen 0 1920x1080x24" stage bench.</summary>
static class BenchCommand
{
    const int WarmUp = 60, Measured = 300;
    const double Entrance = 4;  // scenes come out of the dark

    public static int Run(Options options)
    {
        try
        {
            var figures = new Dictionary<string, double>();
            if (options.Has("levels")) EveningBench.Measure(options.Int("levels", 0), figures);
            else MeasureBudgets(options, figures);
            Console.WriteLine(JsonSerializer.Serialize(figures, new JsonSerializerOptions { WriteIndented = true }));
            return 0;
        }
        catch (NoWindowException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    static void MeasureBudgets(Options options, Dictionary<string, double> figures)
    {
        if (options.Words.Count == 0)
        {
            StartBench.Measure(figures);  // first: a start is cold
            figures["a level played by the bot, ms"] = LevelByBot();
        }
        // Without words this measures busy and then quiet; with words, the named scenes and then
        // quiet.
        foreach (string scene in options.Words.DefaultIfEmpty("busy").Append("quiet")) Measure(options, scene, figures);
    }

    static double LevelByBot()
    {
        var times = new List<double>();
        for (int seed = 0; seed < 40; seed++)
        {
            long start = Stopwatch.GetTimestamp();
            GameResult.Play("5", seed, run => new SimpleMind(run.Get<BotChance>()));
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        // Of 40 games the first 10 are dropped. Element 15 of the 30 sorted times left is about
        // the median, which a single slow game hardly shifts.
        return Math.Round(times.Skip(10).Order().ElementAt(15), 1);  // the first ones are still being compiled
    }

    static void Measure(Options options, string name, Dictionary<string, double> figures)
    {
        using var window = new Window("bench", options.Size) { FollowsScreen = false };
        using var canvas = new GlCanvas();
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        Game.Prepare(run);
        run.Scenes.Register("busy", scene => BusyScene.Build(scene, moves: true));
        run.Scenes.Register("quiet", scene => BusyScene.Build(scene, moves: false));
        CoreContainer.GameLevelController.LoadedLevelNumber = options.Int("level", 1);
        run.Get<Prefs>().Set($"core_tutorial_{options.Int("level", 1)}", 1);  // a lesson would refuse the tap
        var scene = run.Scenes.Open(name);
        run.PlayUntil(() => scene.IsDone);
        run.Play(Entrance);
        // Attached only now, so that loading and the entrance are played without drawing to the
        // canvas.
        run.Draw += () => canvas.Draw(run);

        for (int i = 0; i < WarmUp; i++) Frame(run, window, canvas);
        if (name == LevelScene.Path && options.Has("tap")) Tap(run, options.Text("tap", ""));
        // Allocated before the counter is read, so that the array doesn't count as garbage of the
        // frames.
        var times = new double[Measured];
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        // Processor time is that of the whole process, while the garbage counter sees this thread
        // only.
        var work = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < Measured; i++) times[i] = Frame(run, window, canvas);
        work = Environment.CpuUsage.TotalTime - work;
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;

        Array.Sort(times);
        // With 300 sorted times, the three shares are read at index 15, 150 and 285.
        figures[$"{name} frame, 5 % ms"] = Math.Round(times[Measured / 20], 2);  // what it takes when the machine has nothing else to do
        figures[$"{name} frame, median ms"] = Math.Round(times[Measured / 2], 2);
        figures[$"{name} frame, 95 % ms"] = Math.Round(times[Measured * 95 / 100], 2);
        figures[$"{name} frame, mean ms of all processors"] = Math.Round(work.TotalMilliseconds / Measured, 2);  // hardly changes with what else runs
        figures[$"{name} frame, garbage bytes"] = garbage / Measured;
        figures[$"{name} frame, without pixels ms"] = Math.Round(WithoutPixels(run), 2);
    }

    /// <summary>What follows is measured: a special in the middle of its level, say.</summary>
    static void Tap(Run run, string cell)
    {
        // Needs an open level, and an existing cell given as two whole numbers, such as "3,4".
        var grid = CoreContainer.LevelManager!.Grid;
        run.PlayUntil(() => grid.AcceptsTaps && grid.IsSettled);
        int[] place = [.. cell.Split(',').Select(int.Parse)];
        grid.UserClickOnCell(grid.GetCellAt(place[0], place[1])!);
    }

    /// <summary>The game's own part: the tree, the order, the calls.</summary>
    static double WithoutPixels(Run run)
    {
        // A null surface discards what is drawn, so the cost of pixels drops out. The run isn't
        // stepped here: the same moment is painted 300 times, and the result is the mean.
        using var nothing = SkiaSharp.SKSurface.CreateNull(1920, 1080)!;
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Measured; i++) run.Get<Drawing>().Paint(nothing.Canvas);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Measured;
    }

    static double Frame(Run run, Window window, GlCanvas canvas)
    {
        // The step raises Draw, which paints to the canvas, so the time covers game, painting,
        // finishing and showing.
        long start = Stopwatch.GetTimestamp();
        run.Step();
        canvas.Finish();
        window.Show();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
