/*
 * Lets a bot travel through the levels within a single run and notes the memory of the whole
 * process after each, so that whatever stays behind adds up from level to level.
 */
using Wemble.Desktop;
using Wemble.DevTools;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Stage;

/// <summary>A bot plays level after level in a real window: memory that only grows shows here, not in the first level.</summary>
static class EveningBench
{
    const int DrawnEvery = 10;

    public static void Measure(int levels, Dictionary<string, double> figures)
    {
        using var window = new Window("bench", new(1920, 1080)) { FollowsScreen = false };
        using var canvas = new GlCanvas();
        using var run = new Run();
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        Game.Prepare(run);
        long frames = 0;
        run.Draw += () =>
        {
            // Draws frames 0, 10, 20 and so on, so that the bot gets through the levels with less
            // drawing.
            if (frames++ % DrawnEvery != 0) return;
            canvas.Draw(run);
            window.Show();
        };
        run.Scenes.Open("Splash");
        var traveller = new Traveller(run);
        for (int level = 1; level <= levels; level++)
        {
            // Level 1 counts as finished once LastLevel is 2 or more.
            traveller.Travel(() => MainContainer.MetaInventory.LastLevel > level);
            figures[$"memory at the end of level {level}, MB"] = Math.Round(Environment.WorkingSet / 1e6);
        }
    }
}
