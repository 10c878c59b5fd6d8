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
            var lateBeforeTask = FindLatePages();
            steps += Play(run, run.Get<MetaDataRepository>().FindTask(id)!);

            var lateInTask = FindLatePages();
            lateBeforeTask.ForEach(folder => lateInTask.Remove(folder));
            foldersOfLatePages.AddRange(lateInTask);
        }
        return new()
        {
            ["steps"] = steps,
            ["pages that a frame had to wait for"] = foldersOfLatePages.Count,
            ["of"] = string.Join(", ", foldersOfLatePages.Distinct()),
        };

        // Returns the folder of each page that was late since the run began.
        List<string> FindLatePages() => [.. run.Get<Pictures>().BlockingGroups];
    }

    /// <summary>Plays a task of the story to its end.</summary>
    /// <returns>How many steps the task has.</returns>
    static int Play(Run run, TaskModel task)
    {
        var player = MetaContainer.ScenarioPlayer!;
        var spectator = new Spectator(run);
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
        return steps;
    }
}
