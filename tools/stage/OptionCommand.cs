using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// The developer options without their panel. <c>stage options</c> lists them, <c>stage option Value=N Action</c> sets and runs them one
/// after the other.
/// </summary>
static class OptionCommand
{
    /// <summary>How long the game goes on after each action, so that its effects can be seen.</summary>
    const double SecondsAfterAction = 1.5;

    public static int List(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        string search = string.Join(' ', options.Words);
        var wantedOptions = run.Get<DebugOptionSet>().All.Where(option => option.Matches(search));
        foreach (var group in wantedOptions.GroupBy(option => option.Group))
        {
            Console.WriteLine(group.Key);
            foreach (var option in group)
            {
                // An action has no value, and some values can only be read on the map or in a level.
                bool hasValue = !option.IsAction && option.UnavailableReason == null;
                string bounds = hasValue && option.Bounds.Length > 0 ? $" ({option.Bounds})" : "";
                string name = hasValue ? $"{option.Name}={option.Value}{bounds}" : option.Name;
                string place = option.About.Place == OptionPlace.Anywhere ? "" : $" [{option.About.Place}]";
                Console.WriteLine($"  {name,-42} {option.About.Description}{place}");
            }
        }
        return 0;
    }

    /// <summary>Opens the map or a level, and sets or runs the developer options that the command line names.</summary>
    public static int Run(Options options)
    {
        using var run = options.NewRun(changesSave: true);
        using var here = run.Enter();
        run.Get<Screen>().Resize(options.Size);
        Game.Prepare(run);
        if (options.Has("lang")) options.SetLanguage(run);  // otherwise the save's language stays
        CoreContainer.GameLevelController.LoadedLevelNumber = options.Int("level", 1);
        if (options.Has("level")) Acts.OpenLevel(run);
        else Acts.OpenMap(run);
        run.Logged += Console.WriteLine;  // only now, so that the game's start isn't printed
        bool areAllDone = options.Words.All(developerOption => SetOrRun(run, developerOption));
        if (!areAllDone) return 1;
        if (options.Has("out")) OutFile.Save(options.Text("out", ""), run.TakePicture());
        return 0;
    }

    /// <param name="developerOption">
    /// <c>Name=value</c> sets a value. The name of a value alone writes it to the log. The name of an action runs it.
    /// </param>
    /// <returns>False if an action failed.</returns>
    public static bool SetOrRun(Run run, string developerOption)
    {
        var allOptions = run.Get<DebugOptionSet>();
        string[] parts = developerOption.Split('=', 2);
        var option = allOptions.Find(parts[0]);
        if (parts.Length == 2)
        {
            option.Set(parts[1]);
            return true;
        }
        bool isValue = !option.IsAction;
        if (isValue)
        {
            run.Note($"{option.Name}={option.Value}");
            return true;
        }
        bool isDone = true;
        run.Play(async () => isDone = await allOptions.RunAction(option));
        run.Play(SecondsAfterAction);

        bool isRunOver = run.Get<Restart>().IsRequested;
        if (isRunOver) return isDone;

        // Some actions open the start screen, but their effects can be seen on the map.
        bool isAtStartScreen = run.Scenes.IsOpen("Splash");
        if (isAtStartScreen) TapPlayAndWaitForMap(run);
        return isDone;
    }

    static void TapPlayAndWaitForMap(Run run)
    {
        run.PlayUntil(() => new Hand(run).TryTap("play"));
        run.PlayUntil(() => MetaContainer.MetaGameController is { IsMapSeen: true } && !run.Scenes.IsOpen("Splash"));
    }
}
