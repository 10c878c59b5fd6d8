using System.Globalization;
using System.Text.RegularExpressions;
using Wemble.ContentBuilder;
using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Tries small mistakes of an author (slips) in a copy of the content, one at a time. Either the content's builder must report the mistake
/// with file and line, or the game must work with it. To test the game, the trial plays the start, a level with its tutorial, and the scene
/// that contains the mistake. For mistakes in data/ it also opens all dialogs that the map has icons for.
/// </summary>
sealed partial class SlipTrial : IDisposable
{
    const int MovesToPlay = 3;

    /// <summary>From this level on, most features are open.</summary>
    const int FirstLateLevel = 60;

    static readonly string[] foldersToLeaveOut = [".built", ".cache", "bin", "obj", "node_modules"];

    /// <summary>An error of the builder that begins with the file and the line.</summary>
    [GeneratedRegex(@"^(?<file>[^:]+):(?<line>\d+): error: ")] private static partial Regex ErrorWithPlace();

    readonly TempFolder contentCopy = new();
    readonly string builtFolder, cacheFolder;
    readonly int levelCount;

    /// <summary>Copies the content's sources into a temporary folder, because the test changes them.</summary>
    public SlipTrial(Sources sources)
    {
        foreach (string file in Directory.GetFiles(sources.Folder, "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(sources.Folder, file);
            if (foldersToLeaveOut.Contains(name.Split(Path.DirectorySeparatorChar)[0])) continue;
            string copy = Path.Combine(contentCopy, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        builtFolder = Path.Combine(contentCopy, ".built");
        cacheFolder = ResultCache.Folder(sources.Folder);  // shared with the original, so that only what has changed is built again
        var linesOfLevels = File.ReadLines(sources.PathOf("levels", "levels.txt"));
        levelCount = linesOfLevels.Count(line => line.StartsWith("level ", StringComparison.Ordinal));
    }

    public void Dispose() => contentCopy.Dispose();

    /// <summary>Makes one random mistake. Only <see cref="Try"/> writes it to the copy of the content.</summary>
    public Slip MakeSlip(Random chance, string[] pathStarts) => Slip.Make(contentCopy, chance, pathStarts);

    /// <summary>Builds the content with this mistake in it. If the builder accepts it, plays the game.</summary>
    /// <returns>What happened, and whether that is a fault of the builder or the game.</returns>
    public (string Ending, bool IsFault) Try(Slip slip, int seed)
    {
        string path = Path.Combine(contentCopy, slip.File);
        File.WriteAllText(path, slip.After);
        try
        {
            var context = new BuildContext(contentCopy, builtFolder, cacheFolder);
            BuildSteps.RunAll(context);
            if (context.Mistakes.Count == 0)
            {
                string? fault = FindFaultInGame(slip, seed);
                return fault == null ? ("plays", false) : (fault, true);
            }

            // The author must be able to find each mistake, so a message without file and line is a fault.
            bool haveAllPlaces = context.Mistakes.All(ErrorWithPlace().IsMatch);
            return (context.Mistakes.First(), !haveAllPlaces);
        }
        catch (Exception e) when (BuildException.ReasonOf(e) is { } reason) { return (reason, false); }
        catch (Exception e) { return ($"the builder breaks: {MessageOf(e)}", true); }
        finally { File.WriteAllText(path, slip.Before); }
    }

    /// <summary>Plays the game with this mistake in one of its files.</summary>
    /// <returns>What went wrong. Null if nothing did.</returns>
    string? FindFaultInGame(Slip slip, int seed)
    {
        try
        {
            // A mistake in data/ can be in any feature: play a late level, and open everything on the map.
            bool testsAllFeatures = slip.File.StartsWith("data/", StringComparison.Ordinal);
            int firstLevel = testsAllFeatures ? FirstLateLevel : 1;
            int levelsToChooseFrom = levelCount - firstLevel + 1;
            int anyLevel = firstLevel + seed % levelsToChooseFrom;
            PlayLevel(LevelOf(slip) ?? anyLevel, seed, testsAllFeatures);  // if the mistake is in a level, plays that one
            if (SceneOf(slip) is { } scene) WatchScene(scene, seed);
            return null;
        }
        catch (Exception e) { return MessageOf(e); }
    }

    void PlayLevel(int number, int seed, bool testsAllFeatures) => PlayGame(seed, run =>
    {
        MainContainer.MetaInventory.LastLevel = number;
        StoryRehearsal.SkipTheOpening();
        if (testsAllFeatures) Acts.SwitchEventsOn(run);
        run.Scenes.Open("Splash");
        var bot = new BotPlayer(run) { OpensIcons = testsAllFeatures };
        bot.PlayUntil(() => !testsAllFeatures || bot.HasSeenAllIcons);
        bot.PlayUntil(() =>
        {
            var level = CoreContainer.LevelManager;
            if (level == null) return false;
            bool hasPlayedEnough = level is { MovesSpent: >= MovesToPlay, tutorialShownInLevel: false };
            return level.Outcome != LevelOutcome.Playing || hasPlayedEnough;
        });
    });

    void WatchScene(int id, int seed) => PlayGame(seed, run =>
    {
        var store = run.Get<MetaDataRepository>();
        var task = store.FindTask(id) ?? throw new InvalidOperationException($"There is no scene {id} any more.");
        Screening.OpenMapBeforeTask(run, id);
        int timesToPlay = task.IsTwoStepTask ? 2 : 1;  // the player pays for some tasks twice, and plays one half each time
        for (int i = 0; i < timesToPlay; i++)
        {
            var player = MetaContainer.ScenarioPlayer!;
            var spectator = new Spectator(run) { TakesTimeToRead = false };
            if (!player.IsRequested(id)) player.Play(task);  // the first task of a day has begun by itself
            double end = run.Clock.Time + Screening.MaxSecondsOfATask;
            while (player.IsRequested(id))
            {
                if (run.Clock.Time > end) throw new TimeoutException($"Scene {id} stands still in its step {player.StepIndex}.");
                spectator.AnswerIfReady();
                run.Step();
            }
        }
    });

    /// <summary>Plays the game. Throws an exception if the game logs a fault.</summary>
    void PlayGame(int seed, Action<Run> play)
    {
        List<string> loggedFaults = [];
        using var run = new Run(new() { Seed = seed, Content = builtFolder, Strict = true, Unseen = true });
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.ReportsFault(line)) loggedFaults.Add(line);
        };
        run.WithServer().Content = new(builtFolder);
        Game.Prepare(run);
        play(run);
        if (loggedFaults.Count > 0) throw new InvalidOperationException(loggedFaults[0]);
    }

    /// <summary>The message of the innermost exception, and the method of the game in which it was thrown.</summary>
    static string MessageOf(Exception e)
    {
        while (e.InnerException is { } inner) e = inner;
        var stackLines = (e.StackTrace ?? "").Split('\n').Select(line => line.Trim());
        string at = stackLines.FirstOrDefault(line => line.StartsWith("at Wemble.", StringComparison.Ordinal)) ?? "";
        return $"{e.GetType().Name}: {e.Message.Split('\n')[0]} {at.Split(" in ")[0]}";
    }

    /// <returns>
    /// The level that contains the mistake. For a mistake in a board: the first level that uses this board. Otherwise null.
    /// </returns>
    int? LevelOf(Slip slip)
    {
        if (slip.File == "levels/levels.txt") return NumberAbove(slip, "level");
        if (slip.File != "levels/boards.txt") return null;
        string? board = WordAbove(slip, "board");
        if (board == null) return null;

        // In the table of levels, the name of the board follows the title, which is in quotation marks.
        string? level = File.ReadLines(Path.Combine(contentCopy, "levels/levels.txt"))
            .FirstOrDefault(line => line.StartsWith("level ", StringComparison.Ordinal) && line.Contains($"\" {board} "));
        return level == null ? null : int.Parse(level.Split(' ')[1], CultureInfo.InvariantCulture);
    }

    static int? SceneOf(Slip slip) => slip.File.StartsWith("story/", StringComparison.Ordinal) ? NumberAbove(slip, "task", "scene") : null;

    static int? NumberAbove(Slip slip, params string[] heads) =>
        int.TryParse(WordAbove(slip, heads), CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>
    /// Finds the last line up to the mistake that begins with one of these words, such as "level 12 ...". Returns the word after it, "12".
    /// </summary>
    static string? WordAbove(Slip slip, params string[] heads) => slip.After.Split('\n').Take(slip.Line)
        .LastOrDefault(line => heads.Any(head => line.StartsWith(head + " ", StringComparison.Ordinal)))?.Split(' ')[1];
}
