using Wemble.Desktop;
using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// Lets a bot play many levels one after the other in a real window, and measures the memory in each. This shows whether the game needs
/// more and more of it.
/// </summary>
static class MemoryBench
{
    const int FramesPerDrawing = 10;  // the other frames aren't drawn, to save time

    public static void Measure(Options options, Dictionary<string, object> figures)
    {
        using var window = new Window("bench", new(1920, 1080)) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = new Run();
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.SizeInPixels);
        Game.Prepare(run);
        if (options.Has("events")) Acts.SwitchEventsOn(run);
        long frames = 0;
        long maxMemoryInLevel = 0, maxMemoryOnMap = 0;  // in bytes
        run.Draw += () =>
        {
            bool isDrawn = frames % FramesPerDrawing == 0;
            frames++;
            if (!isDrawn) return;
            canvas.Draw(run);
            window.ShowFrame();
            if (run.Scenes.IsOpen(LevelScene.Path)) maxMemoryInLevel = Math.Max(maxMemoryInLevel, Environment.WorkingSet);
            else maxMemoryOnMap = Math.Max(maxMemoryOnMap, Environment.WorkingSet);
        };
        run.Scenes.Open("Splash");
        var bot = new BotPlayer(run);
        for (int level = 1; level <= options.Int("levels", 0); level++)
        {
            bot.PlayUntil(() => MainContainer.MetaInventory.LastLevel > level);
            figures[$"most memory before and in level {level}, MB"] =
                new[] { Math.Round(maxMemoryOnMap / 1e6), Math.Round(maxMemoryInLevel / 1e6) };
            maxMemoryInLevel = 0;
            maxMemoryOnMap = 0;
        }
    }
}
