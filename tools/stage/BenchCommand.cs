using System.Diagnostics;
using System.Text.Json;
using Wemble.Desktop;
using Wemble.Host;

namespace Wemble.Stage;

/// <summary>Measures what the budgets ask for, on a real window. Without a screen: xvfb-run -s "-screen 0 1920x1080x24" stage bench.</summary>
static class BenchCommand
{
    const int WarmUp = 60, Measured = 300;

    public static int Run(Options options)
    {
        try
        {
            var figures = new Dictionary<string, double>();
            Measure(options, moves: true, "busy", figures);
            Measure(options, moves: false, "quiet", figures);
            Console.WriteLine(JsonSerializer.Serialize(figures, new JsonSerializerOptions { WriteIndented = true }));
            return 0;
        }
        catch (NoWindowException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    static void Measure(Options options, bool moves, string name, Dictionary<string, double> figures)
    {
        using var window = new Window("bench", options.Size) { FollowsScreen = false };
        using var canvas = new GlCanvas();
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        run.Get<Reading>().RightToLeft = true;
        run.Scenes.Register("busy", scene => BusyScene.Build(scene, moves));
        run.Scenes.Open("busy");
        run.Draw += () => canvas.Draw(run);

        for (int i = 0; i < WarmUp; i++) Frame(run, window, canvas);
        var times = new double[Measured];
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Measured; i++) times[i] = Frame(run, window, canvas);
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;

        Array.Sort(times);
        figures[$"{name} frame, median ms"] = Math.Round(times[Measured / 2], 2);
        figures[$"{name} frame, 95 % ms"] = Math.Round(times[Measured * 95 / 100], 2);
        figures[$"{name} frame, garbage bytes"] = garbage / Measured;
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
