using System.Globalization;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// <c>stage act NAME</c>: shows a situation that a player would need some time to reach, and saves pictures of it. The situations are in
/// acts/.
/// </summary>
static class ActCommand
{
    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        Prepare(run, options);
        var act = Acts.Play(options.Words.FirstOrDefault() ?? "", run, options);
        if (act == null) return Program.Fail($"What? stage act {string.Join('|', Acts.Names)}");
        if (act.OpensDialog && !options.Has("atonce"))  // --atonce: the first picture doesn't wait for the dialog
        {
            bool hasOpened = run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive());
            if (!hasOpened) return Program.Fail("No dialog has opened.");
        }
        SavePictures(run, options);
        return 0;
    }

    /// <summary>Prepares the game for an act, with the options that all acts have.</summary>
    public static void Prepare(Run run, Options options)
    {
        options.Prepare(run);
        AdvertActs.StartNetworks(run, options);
        int level = options.Int("level", 4);
        MainContainer.MetaInventory.LastLevel = level;  // how far the player has come
        CoreContainer.GameLevelController.LoadedLevelNumber = level;  // which level opens, if the act plays one
        if (options.Has("events")) Acts.SwitchEventsOn(run);
        if (options.Has("tournament")) CoreContainer.GameLevelController.LevelTypeData = LevelType.EndLevelTournament;
    }

    /// <summary>
    /// Follows a list such as <c>--at "1,2.5,go on,3"</c>. A number takes a picture that many seconds after the act, or after its dialog
    /// has opened. A word is the name of a button, which is tapped.
    /// </summary>
    static void SavePictures(Run run, Options options)
    {
        string firstFile = options.Text("out", $"out/{options.Words[0]}.png");
        double lastTime = 0;
        int pictureCount = 0;
        foreach (string entry in options.Text("at", "1.5").Split(','))
        {
            if (!double.TryParse(entry, CultureInfo.InvariantCulture, out double time))
            {
                new Hand(run).Tap(entry);
                continue;
            }
            run.Play(time - lastTime);
            lastTime = time;
            pictureCount++;
            string file = pictureCount == 1 ? firstFile : Path.ChangeExtension(firstFile, $"{pictureCount}.png");
            OutFile.Save(file, run.TakePicture());
            Console.WriteLine(file);
        }
    }
}
