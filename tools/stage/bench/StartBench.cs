using System.Diagnostics;
using Wemble.Desktop;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>Starts the game as a player does: how long until something shows, until it can be played, and what a level takes of memory.</summary>
static class StartBench
{
    const double MostSeconds = 60;

    public static void Measure(Dictionary<string, object> figures)
    {
        var run = new Run(new() { RealTime = true });
        Game.ReadAhead(run);
        using var window = new Window("bench", new(1920, 1080));
        using var canvas = new GlCanvas();
        using var played = run;  // ends before the canvas, which holds its pictures
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        Game.Prepare(run);
        run.Draw += () => canvas.Draw(run);
        var pacer = new FramePacer();
        void PlayUntil(Func<bool> done)
        {
            double end = run.Clock.Real + MostSeconds;
            while (!done() && run.Clock.Real < end)
            {
                run.Step(pacer.WaitForFrame());
                window.Show();
            }
        }

        run.Scenes.Open("Splash");
        PlayUntil(() => run.Scenes.IsOpen("Splash"));
        run.Step();
        window.Show();
        figures["start to first picture, s"] = SinceStart();
        PlayUntil(() => run.Root.FindAllBelow<TapArea>().Any(a => a.Object.Name == "play" && a.Object.ActiveInTree));
        figures["start to the play button, s"] = SinceStart();

        run.Scenes.Open(LevelScene.Path);
        double settled = run.Clock.Real + 8;  // pages of the map are let go by then
        PlayUntil(() => run.Clock.Real > settled);
        figures["memory with a level open, MB"] = Math.Round(Environment.WorkingSet / 1e6);
    }

    static double SinceStart()
    {
        using var process = Process.GetCurrentProcess();
        return Math.Round((TimeProvider.System.GetLocalNow().DateTime - process.StartTime).TotalSeconds, 2);
    }
}
