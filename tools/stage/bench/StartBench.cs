using System.Diagnostics;
using Wemble.Desktop;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// Starts the game as a player does. Measures the time until the first picture and until the play button, and the memory in a level.
/// </summary>
static class StartBench
{
    const double MaxSecondsToWait = 60;

    public static void Measure(Dictionary<string, object> figures)
    {
        var run = new Run(new() { RealTime = true });
        Game.ReadAhead(run);
        using var window = new Window("bench", new(1920, 1080));
        using var canvas = new GlCanvas();
        using var runToDispose = run;  // disposed before the canvas, which holds the run's pictures
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.SizeInPixels);
        Game.Prepare(run);
        run.Draw += () => canvas.Draw(run);
        var pacer = new FramePacer();
        void PlayUntil(Func<bool> isDone)
        {
            double end = run.Clock.Real + MaxSecondsToWait;
            while (!isDone() && run.Clock.Real < end)
            {
                // If the last frame took too long, several are due now. Only the last of them is drawn.
                for (int framesLeft = pacer.WaitForFrame(); framesLeft > 0; framesLeft--) run.Step(draws: framesLeft == 1);
                window.ShowFrame();
            }
        }

        run.Scenes.Open("Splash");
        PlayUntil(() => run.Scenes.IsOpen("Splash"));
        run.Step();
        window.ShowFrame();
        figures["start to first picture, s"] = SinceStart();
        PlayUntil(() => run.Root.FindAllBelow<TapArea>().Any(area => area.Object.Name == "play" && area.Object.ActiveInTree));
        figures["start to the play button, s"] = SinceStart();

        run.Scenes.Open(LevelScene.Path);
        double measureAt = run.Clock.Real + 8;  // by then, the map's pictures are out of memory
        PlayUntil(() => run.Clock.Real > measureAt);
        figures["memory with a level open, MB"] = Math.Round(Environment.WorkingSet / 1e6);
    }

    static double SinceStart()
    {
        using var process = Process.GetCurrentProcess();
        return Math.Round((TimeProvider.System.GetLocalNow().DateTime - process.StartTime).TotalSeconds, 2);
    }
}
