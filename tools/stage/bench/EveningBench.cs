/*
 * Samples the working set of the process in a draw handler while a Traveller plays on from the
 * splash scene; the handler and the level loop share two peaks, which the loop reports and resets
 * once per level.
 */
using Wemble.Desktop;
using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>A bot plays level after level in a real window: memory that only grows shows here, not in the first level.</summary>
static class EveningBench
{
    const int DrawnEvery = 10;

    public static void Measure(Options options, Dictionary<string, object> figures)
    {
        using var window = new Window("bench", new(1920, 1080)) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = new Run();
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        Game.Prepare(run);
        if (options.Has("events")) Acts.SwitchEventsOn(run);
        long frames = 0, inLevel = 0, onMap = 0;
        run.Draw += () =>
        {
            // Frames 0, 10, 20 and so on are drawn and sampled, so a peak between them is missed.
            if (frames++ % DrawnEvery != 0) return;
            canvas.Draw(run);
            window.Show();
            if (run.Scenes.IsOpen(LevelScene.Path)) inLevel = Math.Max(inLevel, Environment.WorkingSet);
            else onMap = Math.Max(onMap, Environment.WorkingSet);
        };
        run.Scenes.Open("Splash");
        var traveller = new Traveller(run);
        for (int level = 1; level <= options.Int("levels", 0); level++)
        {
            // LastLevel must pass this level, so the peaks cover everything played until then.
            traveller.PlayUntil(() => MainContainer.MetaInventory.LastLevel > level);
            figures[$"most memory before and in level {level}, MB"] = new[] { Math.Round(onMap / 1e6), Math.Round(inLevel / 1e6) };
            // Without this reset, later levels would repeat an earlier, higher peak.
            inLevel = onMap = 0;
        }
    }
}
