/*
 * Brings a level to its end by changing the game's state directly, waits for the dialog that
 * follows, and saves pictures of it. Run prepares the game and opens the level, then calls Win or
 * Lose, and both leave it to Run to wait for the last dialog. Save then works through the list of
 * moments and taps. The exit code is 2 if no dialog opens.
 */
using Wemble.AdsAnalytics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Ends a level as a player would see it and saves pictures of what follows.</summary>
static class EndCommand
{
    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        run.Get<Screen>().Resize(options.Size);
        Game.Prepare(run);
        run.Get<Localization>().Language = options.Language == "fa" ? Localization.WemblePersian : Localization.WembleEnglish;
        CoreContainer.GameLevelController.LoadedLevelNumber = MainContainer.MetaInventory.LastLevel = options.Int("level", 4);
        run.Scenes.Open(LevelScene.Path);
        run.Play(4);

        if (options.Has("videos")) run.Get<RewardedVideos>().EndAtOnce = true;
        if (options.Words.FirstOrDefault() == "won") Win(run);
        else Lose(run, options.Int("turn", 1));
        if (!run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive())) return Fail("No dialog has opened.");
        return Save(run, options);
    }

    static void Win(Run run)
    {
        var targets = CoreContainer.LevelManager!.Targets;
        foreach (var target in targets.GetTargets())
            while (!target.IsReached) targets.Decrease(target.Type, target.Color);
        // Lets one frame pass with all targets reached, before Run begins to wait.
        run.Step();
    }

    /// <summary>Again and again: the player pays to go on.</summary>
    static void Lose(Run run, int turn)
    {
        MainContainer.MetaInventory.CurrentCoin = 100_000;
        // Turn 1 leaves the first dialog open; turn 3 pays twice and leaves the third. The turn
        // must be at least 1, because the loop returns only when i equals it.
        for (int i = 1; ; i++)
        {
            CoreContainer.LevelManager!.MoveCount = 0;
            if (i == turn) return;
            run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive());
            run.Play(1);
            new Hand(run).Tap("continue");
            run.Play(2);
        }
    }

    /// <summary>One picture for each moment after the dialog has opened; "tap" between them goes on.</summary>
    static int Save(Run run, Options options)
    {
        string file = options.Text("out", "out/end.png");
        // The full path is taken first because a bare file name has no folder part, and
        // CreateDirectory refuses an empty one.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        double time = 0;
        int number = 0;
        foreach (string moment in options.Text("at", "2").Split(','))
        {
            if (!double.TryParse(moment, out double at))
            {
                new Hand(run).Tap(moment);
                continue;
            }
            // Moments count from the dialog, not from each other: "2,3.5" plays 2 seconds, then
            // 1.5, and saves end.png and end.2.png. They must ascend.
            run.Play(at - time);
            time = at;
            string name = ++number == 1 ? file : Path.ChangeExtension(file, $"{number}.png");
            File.WriteAllBytes(name, run.TakePicture());
            Console.WriteLine(name);
        }
        return 0;
    }

    static int Fail(string why)
    {
        Console.Error.WriteLine(why);
        return 2;
    }
}
