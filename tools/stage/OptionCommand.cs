using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>The developers' panel without a window: its list, and its options in a row.</summary>
static class OptionCommand
{
    const double SecondsAfter = 1.5;

    public static int List(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        foreach (var group in run.Get<DebugOptionSet>().All.Where(option => option.Matches(string.Join(' ', options.Words))).GroupBy(option => option.Group))
        {
            Console.WriteLine(group.Key);
            foreach (var option in group)
            {
                string name = option.IsAction || option.UnavailableReason != null ? option.Name : $"{option.Name}={option.Value}{(option.Bounds.Length > 0 ? $" ({option.Bounds})" : "")}";
                Console.WriteLine($"  {name,-42} {option.About.Description}{(option.About.Place == OptionPlace.Anywhere ? "" : $" [{option.About.Place}]")}");
            }
        }
        return 0;
    }

    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Get<Screen>().Resize(options.Size);
        Game.Prepare(run);
        if (options.Has("lang")) options.SetLanguage(run);
        CoreContainer.GameLevelController.LoadedLevelNumber = options.Int("level", 1);
        if (options.Has("level")) Acts.OpenLevel(run);
        else Acts.OpenMap(run);
        run.Logged += Console.WriteLine;
        if (!options.Words.All(word => Do(run, word))) return 1;
        if (options.Has("out")) OutFile.Save(options.Text("out", ""), run.TakePicture());
        return 0;
    }

    /// <param name="word">An action, or <c>Value=text</c>.</param>
    public static bool Do(Run run, string word)
    {
        var all = run.Get<DebugOptionSet>();
        string[] pieces = word.Split('=', 2);
        var option = all.Find(pieces[0]);
        bool isDone = true;
        if (pieces is [_, var text]) option.Set(text);
        else if (!option.IsAction) run.Note($"{option.Name}={option.Value}");
        else
        {
            run.Play(async () => isDone = await all.Do(option));
            run.Play(SecondsAfter);
            if (!run.Get<Restart>().IsRequested) GoThroughTheSplash(run);
        }
        return isDone;
    }

    static void GoThroughTheSplash(Run run)
    {
        if (!run.Scenes.IsOpen("Splash")) return;
        run.PlayUntil(() => new Hand(run).TryTap("play"));
        run.PlayUntil(() => MetaContainer.MetaGameController is { IsMapSeen: true } && !run.Scenes.IsOpen("Splash"));
    }
}
