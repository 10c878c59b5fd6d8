using Wemble.Desktop;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Counts how often a frame of a story scene has to wait until pictures are read. The player sees such a wait as a short stop.
/// </summary>
static class StepBench
{
    public const string Row = "steps";

    /// <summary>
    /// Tasks whose scenes need many pictures: with particle effects, a restored area, a long way through the town, a choice of looks and a
    /// close-up.
    /// </summary>
    static readonly int[] tasks = [10011, 10042, 10066];

    public static Dictionary<string, object> Measure(Options options)
    {
        using var window = new Window("bench", options.Size) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = new Run(new() { Seed = options.Int("seed", 1), RealTime = true });
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.Pixels);
        Game.Prepare(run);
        run.Draw += () => canvas.Draw(run);

        // The pictures of a folder are read in pages, many at once. Whenever a frame has to wait for a page, its folder is added here.
        List<string> foldersOfLatePages = [];
        int steps = 0;
        foreach (int id in tasks)
        {
            Screening.BringTownTo(run, id);
            steps += Play(run, run.Get<MetaDataRepository>().FindTask(id)!, foldersOfLatePages);
        }
        return new()
        {
            ["steps"] = steps,
            ["pages that a frame had to wait for"] = foldersOfLatePages.Count,
            ["of"] = string.Join(", ", foldersOfLatePages.Distinct()),
        };
    }

    /// <param name="foldersOfLatePages">This adds the folder of each page of pictures for which a frame had to wait.</param>
    /// <returns>How many steps the task has.</returns>
    static int Play(Run run, TaskModel task, List<string> foldersOfLatePages)
    {
        var player = MetaContainer.ScenarioPlayer!;
        var spectator = new Spectator(run);
        var foldersBefore = run.Get<Pictures>().BlockingGroups.ToList();
        player.Play(task);
        if (!run.PlayUntil(() => player.Playing == task)) throw new TimeoutException($"{task.TaskName} does not begin.");
        int steps = 0;
        Step? lastStep = null;
        while (player.Playing == task)
        {
            if (player.CurrentStep != lastStep) steps++;
            lastStep = player.CurrentStep;
            spectator.AnswerIfReady();
            run.Step();
        }

        // BlockingGroups has one entry for each wait since the run began. Take away those from before this task.
        var newFolders = run.Get<Pictures>().BlockingGroups.ToList();
        foldersBefore.ForEach(folder => newFolders.Remove(folder));
        foldersOfLatePages.AddRange(newFolders);
        return steps;
    }
}
