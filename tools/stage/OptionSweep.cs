using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// <c>stage option-sweep [GROUP]</c>: tests all actions of the developer options, on the map and in a level, for a new player and for one
/// who is far in the game, with and without a server. Each group of options is tested in a game of its own. The player must be able to
/// close whatever an action opens, and the game must start again afterwards.
/// </summary>
/// <param name="givenOptions">Options to set before, from <c>--with "IsForced=True Cat=3"</c>.</param>
sealed class OptionSweep(string group, bool isInLevel, bool isFarInGame, bool isServerDown, string[] givenOptions)
{
    const int FirstLevel = 4, FarLevel = 70, FarDay = 8;

    // Greetings open within this time.
    const int SecondsToGreet = 3;

    // How often, and for how long each time, the player tries to get back to the map or the level.
    const int MaxRounds = 15, SecondsOfARound = 20;

    readonly List<string> faults = [];

    /// <summary>For each action, whether it changed anything that this test can see.</summary>
    readonly Dictionary<string, bool> hadEffectByAction = [];

    /// <summary>What the test is doing. It is reported if an exception is thrown.</summary>
    string currentStep = "the start";

    int actionCount;

    /// <summary>
    /// Tries every action of the developer options in several kinds of games. Prints the faults, and the actions that had no effect.
    /// </summary>
    public static int Run(Options options)
    {
        bool[] both = [false, true];
        var sweeps =
            (from name in DeveloperOptionGroups(options)
             from inLevel in both
             from farInGame in both
             from serverDown in both
             select new OptionSweep(name, inLevel, farInGame, serverDown, givenOptions: options.List("with"))).ToList();
        Parallel.ForEach(sweeps, new() { MaxDegreeOfParallelism = options.Int("threads", 2) }, sweep => sweep.TryGroup());

        // Each action was tried in several games. It is listed if it had no effect in any of them.
        var effectsByAction = sweeps.SelectMany(sweep => sweep.hadEffectByAction).ToLookup(action => action.Key, action => action.Value);
        var uselessActions = effectsByAction.Where(effects => !effects.Contains(true)).Select(effects => effects.Key);
        Console.WriteLine($"Changed no stored value, wrote nothing and opened no dialog: {string.Join(", ", uselessActions)}");
        int faultCount = sweeps.Sum(sweep => sweep.faults.Count);
        Console.WriteLine($"{sweeps.Sum(sweep => sweep.actionCount)} actions in {sweeps.Count} games, {faultCount} faults");
        return faultCount == 0 ? 0 : 1;
    }

    /// <summary>
    /// The groups of developer options that have actions. If the command line has words, only groups whose name contains one of them.
    /// </summary>
    static List<string> DeveloperOptionGroups(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        bool IsWanted(string name) =>
            options.Words.Count == 0 || options.Words.Exists(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));
        var actions = run.Get<DebugOptionSet>().All.Where(option => option.IsAction);
        return [.. actions.Select(action => action.Group).Distinct().Where(IsWanted)];
    }

    /// <summary>Runs all actions of the group. If an action restarts the game, the next game goes on with the remaining ones.</summary>
    void TryGroup()
    {
        using var folder = new TempFolder();
        try
        {
            var actionsToTry = new Queue<string>();  // OpenMapAndTryActions adds all actions of the group
            PlayGame(folder, run => OpenMapAndTryActions(run, actionsToTry));

            // Even if no action is left, the game must start once more with what the actions have saved.
            do PlayGame(folder, run => StartAgainAndTryActions(run, actionsToTry));
            while (actionsToTry.Count > 0);
        }
        catch (Exception e)
        {
            string? place = e.StackTrace?.Split('\n').FirstOrDefault(line => line.Contains("Wemble"))?.Trim();
            faults.Add($"{currentStep}: {e.GetType().Name}: {e.Message} {place}");
        }
        string situation = $"{(isInLevel ? "level" : "map")}, {(isFarInGame ? "far on" : "new")}, server {(isServerDown ? "down" : "up")}";
        foreach (string fault in faults) Console.WriteLine($"{group} ({situation}) {fault}");
    }

    void PlayGame(string folder, Action<Run> play)
    {
        using var run = new Run(new() { Strict = true, Unseen = true, Data = folder });
        using var here = run.Enter();
        run.WithServer();
        Game.Prepare(run);
        foreach (string option in givenOptions) OptionCommand.SetOrRun(run, option);
        OptionCommand.SetOrRun(run, isServerDown ? "ServerTrouble=Down" : "ServerTrouble=None");
        play(run);
        run.TellQuitting();
        run.Get<Prefs>().FlushNow();  // the next game starts with this save
    }

    void OpenMapAndTryActions(Run run, Queue<string> actionsToTry)
    {
        MainContainer.MetaInventory.LastLevel = isFarInGame ? FarLevel : FirstLevel;

        // Begins with the day's second task, because the first one plays by itself when the map opens.
        if (isFarInGame) StoryRehearsal.StartAt(StoryRehearsal.TaskAt(FarDay, taskNumber: 2)!.Id);
        Acts.OpenMap(run);
        var actions = run.Get<DebugOptionSet>().All.Where(option => option.Group == group && option.IsAction);
        foreach (var action in actions) actionsToTry.Enqueue(action.Name);
        TryActions(run, actionsToTry);
    }

    /// <summary>
    /// Starts the game again with the same save, as a player does: with the splash screen, and with greetings on the map.
    /// </summary>
    void StartAgainAndTryActions(Run run, Queue<string> actionsToTry)
    {
        currentStep = $"the start after {currentStep}";
        run.Scenes.Open("Splash");
        run.Play(SecondsToGreet);
        CloseEverything(run);  // this also leads from the splash screen to the map
        run.Play(SecondsToGreet);
        CloseEverything(run);
        TryActions(run, actionsToTry);
    }

    /// <summary>Runs the actions until none is left, or until one restarts the game.</summary>
    void TryActions(Run run, Queue<string> actionsToTry)
    {
        while (!run.Get<Restart>().IsRequested && actionsToTry.TryDequeue(out string? name))
        {
            currentStep = name;
            OpenMapOrLevel(run);

            // Some actions only work on the map, or only in a level.
            bool worksHere = run.Get<DebugOptionSet>().Find(name).UnavailableReason == null;
            if (worksHere) TryAction(run, name);
            else TryOutOfPlace(run, name);
            CloseEverything(run);
        }
    }

    void TryAction(Run run, string name)
    {
        actionCount++;
        int logCount = run.Log.Count;
        bool isDone = RunAction(run, name);
        if (isDone) return;

        // Each action that fails logs an error. While the server is down, errors about the server are no faults.
        string error = run.Log.Skip(logCount).Last(line => line.StartsWith($"error in {name}", StringComparison.Ordinal));
        bool isExpected = isServerDown && IsAboutServer(error);
        if (!isExpected) faults.Add(error);
    }

    /// <summary>Tries to run an action on the map that only works in a level, or the other way round. It must refuse to run.</summary>
    void TryOutOfPlace(Run run, string name)
    {
        bool isDone = RunAction(run, name);
        if (isDone) faults.Add($"{name} ran out of its place");
    }

    static bool IsAboutServer(string error) =>
        error.Contains("server", StringComparison.Ordinal) || error.Contains("connection", StringComparison.Ordinal);

    /// <summary>Runs an action, and notes in <see cref="hadEffectByAction"/> whether it changed anything.</summary>
    bool RunAction(Run run, string name)
    {
        string stateBefore = StateOf(run);
        int logCount = run.Log.Count;

        // Compares at the moment when the action is done. The game then runs on for some seconds, in which other things change.
        void OnLogged(string line)
        {
            if (line != $"{name}: done") return;

            // Each action logs that it is done. That alone is no effect.
            bool hasLoggedMore = run.Log.Count > logCount + 1;
            hadEffectByAction[name] = hasLoggedMore || StateOf(run) != stateBefore;
        }

        run.Logged += OnLogged;
        bool isDone = OptionCommand.SetOrRun(run, name);
        run.Logged -= OnLogged;
        return isDone;
    }

    /// <summary>The dialog on top and all stored values, as one text.</summary>
    static string StateOf(Run run)
    {
        var prefs = run.Get<Prefs>();
        var values = from store in new[] { prefs, prefs.Encrypted, prefs.Protected }
                     from key in store.Names.Order(StringComparer.Ordinal)
                     select $"{key}={store.ValueOf(key)};";
        return MainContainer.PopupManager?.Top?.GetType().Name + string.Concat(values);
    }

    void OpenMapOrLevel(Run run)
    {
        if (!isInLevel && MetaContainer.MetaGameController == null) Acts.OpenMap(run);
        if (isInLevel && CoreContainer.LevelManager == null)
        {
            int level = isFarInGame ? FarLevel : FirstLevel;
            CoreContainer.GameLevelController.LoadedLevelNumber = level;

            // Marks the level's tutorial as seen, so that it doesn't appear.
            run.Get<Prefs>().Set($"core_tutorial_{level}", 1);
            Acts.OpenLevel(run);
        }
    }

    /// <summary>
    /// Plays like a player who wants to get back to the map or the level, until no dialog is open. Tapping the buttons that lead on can go
    /// round in circles, for example from a ranking to a level and back. So after some time the back key is pressed.
    /// </summary>
    static void CloseEverything(Run run)
    {
        for (int round = 0; !IsAtRest(run) && !run.Get<Restart>().IsRequested; round++)
        {
            if (round == MaxRounds)
            {
                string place = MainContainer.PopupManager?.Top?.GetType().Name ?? run.Scenes.Active;
                throw new TimeoutException($"The player can't get out of {place}.");
            }
            double end = run.Clock.Time + SecondsOfARound;
            var player = new BotPlayer(run) { StopsAtLevel = 0 };  // plays no level
            player.PlayUntil(() => IsAtRest(run) || run.Clock.Time > end);

            // Several dialogs may be open, one above the other.
            for (int presses = 0; presses < 4 && MainContainer.PopupManager?.Top != null; presses++)
            {
                new Hand(run).Key(EditKey.Back);
                run.Play(1);
            }
        }
    }

    /// <summary>
    /// Whether the player can play the level, or is on the map and no scene of the story is playing. No dialog may be open.
    /// </summary>
    static bool IsAtRest(Run run)
    {
        if (MainContainer.LoadingCanvas.IsActive) return false;
        if (MainContainer.PopupManager?.Top != null) return false;
        if (run.Scenes.IsOpen("Splash")) return false;
        if (CoreContainer.LevelManager is { Outcome: LevelOutcome.Playing }) return true;
        return MetaContainer.MetaGameController is { IsMapInitialized: true } && !MetaContainer.ScenarioPlayer!.IsBusy;
    }
}
