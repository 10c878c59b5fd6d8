using Wemble.Desktop;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>Measures whether the story's scenes stop for a moment, because their pictures are read too late.</summary>
static class StepBench
{
    public const string Row = "steps";

    /// <summary>
    /// Tasks whose scenes need many pictures: with particle effects, a restored area, a long way through the town, a choice of looks and a
    /// close-up.
    /// </summary>
    static readonly int[] tasks = [10011, 10042, 10066];

    /// <summary>Plays some tasks of the story, and counts how often a frame has to wait until pictures are read.</summary>
    public static Dictionary<string, object> Measure(Options options)
    {
        using var window = new Window("bench", options.Size) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = new Run(new() { Seed = options.Int("seed", 1), RealTime = true });
        using var here = run.Enter();
        run.Get<Screen>().Resize(window.SizeInPixels);
        Game.Prepare(run);
        run.Draw += () => canvas.Draw(run);

        // A page is an image that contains many pictures. Each entry is the folder of a page that a frame had to wait for.
        List<string> waits = [];
        int steps = 0;
        foreach (int id in tasks)
        {
            Screening.OpenMapBeforeTask(run, id);
            var waitsBeforeTask = ListWaits(run);  // waits while the map opens don't count
            steps += Play(run, run.Get<MetaDataRepository>().FindTask(id)!);
            waits.AddRange(ListNewWaits(run, waitsBeforeTask));
        }
        return new()
        {
            ["steps"] = steps,
            ["pages that a frame had to wait for"] = waits.Count,
            ["of"] = string.Join(", ", waits.Distinct()),  // the folders of these pages
        };
    }

    /// <summary>Lists all waits since the run began. Each is the folder of the pictures for which a frame had to wait.</summary>
    static List<string> ListWaits(Run run) => [.. run.Get<Pictures>().BlockingGroups];

    /// <summary>Lists the waits that weren't in an earlier list.</summary>
    static List<string> ListNewWaits(Run run, List<string> earlierWaits)
    {
        var newWaits = ListWaits(run);
        foreach (string folder in earlierWaits) newWaits.Remove(folder);  // removes one wait for this folder, not all
        return newWaits;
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
