using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// <c>stage option-sweep [WORD]</c>: every action on the map and in a level, for a new player and one far on, with the server up and down.
/// Each group has a game of its own. What an action opens must let the player out, and the game must start again afterwards.
/// </summary>
/// <param name="values">Those of <c>--with "IsForced=True Cat=3"</c>, in place of the usual ones.</param>
sealed class OptionSweep(string group, bool isInLevel, bool isFarOn, bool isServerDown, string[] values)
{
    const int FirstLevel = 4, FarLevel = 70, FarDay = 8, SecondsToGreet = 3, SecondsOfARound = 20, MostRounds = 15;

    readonly List<string> faults = [];
    readonly Dictionary<string, bool> hasLeftATrace = [];
    string doing = "the start";
    int actions;

    public static int Run(Options options)
    {
        bool[] both = [false, true];
        var sweeps = (from name in Groups(options) from level in both from far in both from down in both select new OptionSweep(name, level, far, down, options.List("with"))).ToList();
        Parallel.ForEach(sweeps, new() { MaxDegreeOfParallelism = options.Int("threads", 2) }, sweep => sweep.Try());
        var silent = sweeps.SelectMany(sweep => sweep.hasLeftATrace).GroupBy(action => action.Key).Where(tries => !tries.Any(one => one.Value));
        Console.WriteLine($"Changed no stored value, wrote nothing and opened no dialog: {string.Join(", ", silent.Select(tries => tries.Key))}");
        int faults = sweeps.Sum(sweep => sweep.faults.Count);
        Console.WriteLine($"{sweeps.Sum(sweep => sweep.actions)} actions in {sweeps.Count} games, {faults} faults");
        return faults == 0 ? 0 : 1;
    }

    static List<string> Groups(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        Game.Prepare(run);
        return [.. run.Get<DebugOptionSet>().All.Where(option => option.IsAction).Select(option => option.Group).Distinct()
            .Where(name => options.Words.Count == 0 || options.Words.Exists(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)))];
    }

    void Try()
    {
        using var folder = new TempFolder();
        try
        {
            var left = new Queue<string>();
            InAGame(folder, run => Begin(run, left));
            do InAGame(folder, run => StartAgain(run, left));
            while (left.Count > 0);
        }
        catch (Exception e) { faults.Add($"{doing}: {e.GetType().Name}: {e.Message} {e.StackTrace?.Split('\n').FirstOrDefault(line => line.Contains("Wemble"))?.Trim()}"); }
        foreach (string fault in faults)
            Console.WriteLine($"{group} ({(isInLevel ? "level" : "map")}, {(isFarOn ? "far on" : "new")}, server {(isServerDown ? "down" : "up")}) {fault}");
    }

    void InAGame(string folder, Action<Run> play)
    {
        using var run = new Run(new() { Strict = true, Unseen = true, Data = folder });
        using var here = run.Enter();
        run.WithServer();
        Game.Prepare(run);
        foreach (string value in values.Append($"ServerTrouble={(isServerDown ? "Down" : "None")}")) OptionCommand.Do(run, value);
        play(run);
        run.TellQuitting();
        run.Get<Prefs>().FlushNow();
    }

    void Begin(Run run, Queue<string> left)
    {
        MainContainer.MetaInventory.LastLevel = isFarOn ? FarLevel : FirstLevel;
        if (isFarOn) StoryRehearsal.StartAt(StoryRehearsal.TaskAt(FarDay, 2)!.Id);
        Acts.OpenMap(run);
        foreach (var option in run.Get<DebugOptionSet>().All.Where(option => option.Group == group && option.IsAction)) left.Enqueue(option.Name);
        DoAll(run, left);
    }

    /// <summary>An action that has ended the run leaves the others to the next.</summary>
    void StartAgain(Run run, Queue<string> left)
    {
        doing = $"the start after {doing}";
        run.Scenes.Open("Splash");
        run.Play(SecondsToGreet);
        Settle(run);
        run.Play(SecondsToGreet);
        Settle(run);
        DoAll(run, left);
    }

    void DoAll(Run run, Queue<string> left)
    {
        var options = run.Get<DebugOptionSet>();
        while (!run.Get<Restart>().IsRequested && left.TryDequeue(out string? name))
        {
            doing = name;
            GoToThePlace(run);
            bool isOutOfPlace = options.Find(name).UnavailableReason != null;
            int said = run.Log.Count;
            bool isDone = DoAndLookForTraces(run, name);
            string? error = run.Log.Skip(said).LastOrDefault(line => line.StartsWith($"error in {name}", StringComparison.Ordinal));
            if (isDone == isOutOfPlace && !(isServerDown && error != null && IsAboutTheServer(error))) faults.Add(error ?? $"{name} ran out of its place");
            if (!isOutOfPlace) actions++;
            Settle(run);
        }
    }

    static bool IsAboutTheServer(string error) => error.Contains("server", StringComparison.Ordinal) || error.Contains("connection", StringComparison.Ordinal);

    bool DoAndLookForTraces(Run run, string name)
    {
        var (before, lines) = (StateOf(run), run.Log.Count);
        void Compare(string line)
        {
            if (line == $"{name}: done") hasLeftATrace[name] = run.Log.Count > lines + 1 || StateOf(run) != before;
        }

        run.Logged += Compare;
        bool isDone = OptionCommand.Do(run, name);
        run.Logged -= Compare;
        return isDone;
    }

    static string StateOf(Run run) => MainContainer.PopupManager?.Top?.GetType().Name + string.Concat(
        from shelf in new[] { run.Get<Prefs>(), run.Get<Prefs>().Encrypted, run.Get<Prefs>().Protected }
        from key in shelf.Names.Order(StringComparer.Ordinal)
        select $"{key}={shelf.Any(key)};");

    void GoToThePlace(Run run)
    {
        if (!isInLevel && MetaContainer.MetaGameController == null) Acts.OpenMap(run);
        if (isInLevel && CoreContainer.LevelManager == null)
        {
            int level = CoreContainer.GameLevelController.LoadedLevelNumber = isFarOn ? FarLevel : FirstLevel;
            run.Get<Prefs>().Set($"core_tutorial_{level}", 1);  // a lesson locks the back key, by which the traveller leaves dialogs
            Acts.OpenLevel(run);
        }
    }

    /// <summary>Going on may lead in a circle, from a table to its level and back: then the back key is tried.</summary>
    static void Settle(Run run)
    {
        for (int round = 0; !IsAtRest(run) && !run.Get<Restart>().IsRequested; round++)
        {
            if (round == MostRounds) throw new TimeoutException($"The player can't get out of {MainContainer.PopupManager?.Top?.GetType().Name ?? run.Scenes.Active}.");
            double end = run.Clock.Time + SecondsOfARound;
            new Traveller(run) { StopsAt = 0 }.Travel(() => IsAtRest(run) || run.Clock.Time > end);
            for (int left = 4; left > 0 && MainContainer.PopupManager?.Top != null; left--)
            {
                new Hand(run).Key(EditKey.Back);
                run.Play(1);
            }
        }
    }

    static bool IsAtRest(Run run) => !MainContainer.LoadingCanvas.IsActive && MainContainer.PopupManager?.Top == null && !run.Scenes.IsOpen("Splash")
        && (CoreContainer.LevelManager is { Outcome: LevelOutcome.Playing } || MetaContainer.MetaGameController is { IsMapInitialized: true } && !MetaContainer.ScenarioPlayer!.IsBusy);
}
