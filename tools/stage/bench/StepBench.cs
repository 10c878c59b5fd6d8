using Wemble.Desktop;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Counts how often a frame of a story scene has to wait until a page of pictures is read. The player sees such a wait as a short stop.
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

        // Each time a frame has to wait for a texture, this list gets the name of the texture's group (a folder of pictures).
        List<string> slowGroups = [];
        int steps = 0;
        foreach (int id in tasks)
        {
            Screening.BringTownTo(run, id);
            steps += Play(run, run.Get<MetaDataRepository>().FindTask(id)!, slowGroups);
        }
        return new()
        {
            ["steps"] = steps,
            ["pages that a frame had to wait for"] = slowGroups.Count,
            ["of"] = string.Join(", ", slowGroups.Distinct()),  // the groups to which these pages belong
        };
    }

    static int Play(Run run, TaskModel task, List<string> slowGroups)
    {
        var player = MetaContainer.ScenarioPlayer!;
        var spectator = new Spectator(run);
        var slowGroupsBefore = run.Get<Pictures>().BlockingGroups.ToList();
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
        var newSlowGroups = run.Get<Pictures>().BlockingGroups.ToList();
        slowGroupsBefore.ForEach(group => newSlowGroups.Remove(group));
        slowGroups.AddRange(newSlowGroups);
        return steps;
    }
}
