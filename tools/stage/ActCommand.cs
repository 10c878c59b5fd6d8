using System.Globalization;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>Brings about what takes a player some time, and saves pictures of what follows.</summary>
static class ActCommand
{
    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        Prepare(run, options);
        if (Acts.Play(options.Words.FirstOrDefault() ?? "", run, options) is not { } act) return Program.Fail($"What? stage act {string.Join('|', Acts.Names)}");
        if (act.OpensDialog && !options.Has("atonce") && !run.PlayUntil(() => MainContainer.PopupManager.IsAnyDialogActive())) return Program.Fail("No dialog has opened.");
        Save(run, options);
        return 0;
    }

    public static void Prepare(Run run, Options options)
    {
        options.Prepare(run);
        AdvertActs.StartNetworks(run, options);
        CoreContainer.GameLevelController.LoadedLevelNumber = MainContainer.MetaInventory.LastLevel = options.Int("level", 4);
        if (options.Has("events")) Acts.SwitchEventsOn(run);
        if (options.Has("tournament")) CoreContainer.GameLevelController.LevelTypeData = LevelType.EndLevelTournament;
    }

    /// <summary>Moments are seconds after the dialog has opened: a picture of each. Words between them are tapped.</summary>
    static void Save(Run run, Options options)
    {
        string file = options.Text("out", $"out/{options.Words[0]}.png");
        double time = 0;
        int number = 0;
        foreach (string moment in options.Text("at", "1.5").Split(','))
        {
            if (!double.TryParse(moment, CultureInfo.InvariantCulture, out double at))
            {
                new Hand(run).Tap(moment);
                continue;
            }
            run.Play(at - time);
            time = at;
            string name = ++number == 1 ? file : Path.ChangeExtension(file, $"{number}.png");
            OutFile.Save(name, run.TakePicture());
            Console.WriteLine(name);
        }
    }
}
