using System.Globalization;
using System.Text.RegularExpressions;
using Wemble.ContentBuilder;
using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// A copy of the content in which an author makes one slip after the other. Each time the builder must refuse it with file and line,
/// or the game must play with it: the start, the map with all that its icons open, a level with its lesson, and the scene that the slip is in.
/// </summary>
sealed partial class SlipTrial : IDisposable
{
    const double LongestScene = 400;
    const int MovesToSee = 3;

    /// <summary>By then most features have opened.</summary>
    const int FirstLateLevel = 60;

    [GeneratedRegex(@"^(?<file>[^:]+):(?<line>\d+): error: ")] private static partial Regex Place();

    readonly TempFolder folder = new();
    readonly string built, cache;
    readonly int levels;

    public SlipTrial(Sources sources)
    {
        foreach (string file in Directory.GetFiles(sources.Folder, "*", SearchOption.AllDirectories))
            if (Path.GetRelativePath(sources.Folder, file) is var name && name.Split(Path.DirectorySeparatorChar)[0] is not (".built" or ".cache" or "bin" or "obj" or "node_modules"))
            {
                string copy = Path.Combine(folder, name);
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
        (built, cache) = (Path.Combine(folder, ".built"), ResultCache.Folder(sources.Folder));
        levels = File.ReadLines(sources.PathOf("levels", "levels.txt")).Count(line => line.StartsWith("level ", StringComparison.Ordinal));
    }

    public void Dispose() => folder.Dispose();

    public Slip Make(Random chance, string[] wanted) => Slip.Make(folder, chance, wanted);

    /// <returns>How it ended, and whether that was right.</returns>
    public (string Ending, bool IsFault) Try(Slip slip, int seed)
    {
        string path = Path.Combine(folder, slip.File);
        File.WriteAllText(path, slip.After);
        try
        {
            var context = new BuildContext(folder, built, cache);
            BuildSteps.RunAll(context);
            if (context.Mistakes.Count == 0) return Play(slip, seed) is { } fault ? (fault, true) : ("plays", false);
            string first = context.Mistakes.First();
            return (first, !context.Mistakes.All(Place().IsMatch));
        }
        catch (Exception e) when (BuildException.ReasonOf(e) is { } reason) { return (reason, false); }
        catch (Exception e) { return ($"the builder breaks: {Said(e)}", true); }
        finally { File.WriteAllText(path, slip.Before); }
    }

    /// <returns>What went wrong; null: nothing.</returns>
    string? Play(Slip slip, int seed)
    {
        try
        {
            bool opensAll = slip.File.StartsWith("data/", StringComparison.Ordinal);
            PlayLevel(LevelOf(slip) ?? (opensAll ? FirstLateLevel + seed % (levels - FirstLateLevel) : 1 + seed % levels), seed, opensAll);
            if (SceneOf(slip) is { } scene) WatchScene(scene, seed);
            return null;
        }
        catch (Exception e) { return Said(e); }
    }

    void PlayLevel(int number, int seed, bool opensAll) => Play(seed, run =>
    {
        MainContainer.MetaInventory.LastLevel = number;
        StoryRehearsal.SkipTheOpening();
        if (opensAll) Acts.SwitchEventsOn(run);
        run.Scenes.Open("Splash");
        var traveller = new Traveller(run) { OpensIcons = opensAll };
        traveller.PlayUntil(() => !opensAll || traveller.HasSeenAllIcons);
        traveller.PlayUntil(() => CoreContainer.LevelManager is { } level && (level.Outcome != LevelOutcome.Playing || level is { MovesSpent: >= MovesToSee, tutorialShownInLevel: false }));
    });

    void WatchScene(int id, int seed) => Play(seed, run =>
    {
        var store = run.Get<MetaDataRepository>();
        var task = store.FindTask(id) ?? throw new InvalidOperationException($"There is no scene {id} any more.");
        Screening.BringTownTo(run, id);
        for (int half = 0; half < (task.IsTwoStepTask ? 2 : 1); half++)
        {
            var (player, spectator) = (MetaContainer.ScenarioPlayer!, new Spectator(run) { Reads = false });
            if (!player.IsRequested(id)) player.Play(task);
            for (double until = run.Clock.Time + LongestScene; player.IsRequested(id); run.Step())
                if (run.Clock.Time > until) throw new TimeoutException($"Scene {id} stands still in its step {player.StepIndex}.");
                else spectator.Attend();
        }
    });

    void Play(int seed, Action<Run> play)
    {
        List<string> complaints = [];
        using var run = new Run(new() { Seed = seed, Content = built, Strict = true, Unseen = true });
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.ReportsFault(line)) complaints.Add(line);
        };
        run.WithServer().Content = new(built);
        Game.Prepare(run);
        play(run);
        if (complaints.Count > 0) throw new InvalidOperationException(complaints[0]);
    }

    static string Said(Exception e)
    {
        while (e.InnerException is { } inner) e = inner;
        string at = (e.StackTrace ?? "").Split('\n').Select(line => line.Trim()).FirstOrDefault(line => line.StartsWith("at Wemble.", StringComparison.Ordinal)) ?? "";
        return $"{e.GetType().Name}: {e.Message.Split('\n')[0]} {at.Split(" in ")[0]}";
    }

    /// <summary>The level whose lines the slip is in, or the first that lies on its board.</summary>
    int? LevelOf(Slip slip) => slip.File switch
    {
        "levels/levels.txt" => NumberAbove(slip, "level"),
        "levels/boards.txt" when WordAbove(slip, "board") is { } board =>
            File.ReadLines(Path.Combine(folder, "levels/levels.txt")).FirstOrDefault(line => line.StartsWith("level ", StringComparison.Ordinal) && line.Contains($"\" {board} ")) is { } line
                ? int.Parse(line.Split(' ')[1], CultureInfo.InvariantCulture) : null,
        _ => null,
    };

    static int? SceneOf(Slip slip) => slip.File.StartsWith("story/", StringComparison.Ordinal) ? NumberAbove(slip, "task", "scene") : null;

    static int? NumberAbove(Slip slip, params string[] heads) => int.TryParse(WordAbove(slip, heads), CultureInfo.InvariantCulture, out int number) ? number : null;

    static string? WordAbove(Slip slip, params string[] heads) => slip.After.Split('\n').Take(slip.Line)
        .LastOrDefault(line => heads.Any(head => line.StartsWith(head + " ", StringComparison.Ordinal)))?.Split(' ')[1];
}
