using Wemble.DevTools;
using Wemble.Host;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>Plays one task of a day unbroken, then killed in every step, then skipped from every step. All must leave the same town.</summary>
sealed class StoryTrial(int taskId) : IDisposable
{
    const double IntoTheStep = .3, Longest = 400, Settling = 2.2;

    readonly string folder = Directory.CreateTempSubdirectory("wemble-story-").FullName;
    int copies;

    static ScenarioPlayer Player => MetaContainer.ScenarioPlayer!;

    sealed record Ending(List<string> Seen, List<string> Stored);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>What went wrong, in words; of a task in halves, in both.</summary>
    public List<string> Faults(bool kills = true, bool skips = true)
    {
        string before = Path.Combine(folder, "before");
        int halves = 1;
        Session(before, run =>
        {
            Screening.BringTownTo(run, taskId);
            halves = TaskOf(run).IsTwoStepTask ? 2 : 1;
        }, opensMap: false);
        List<string> faults = [];
        for (int half = 0; half < halves; half++) before = TryHalf(before, kills, skips, faults);
        return faults;
    }

    /// <returns>The save after it.</returns>
    string TryHalf(string before, bool kills, bool skips, List<string> faults)
    {
        int steps = 0;
        string after = Copy(before);
        var unbroken = Finish(after, run =>
        {
            steps = run.Get<MetaDataRepository>().StepsToPlay(TaskOf(run)).Count;
            Player.Play(TaskOf(run));
        });
        if (kills) faults.AddRange(Differences("killed", unbroken, KillInEveryStep(Copy(before), steps)));
        for (int step = 0; skips && step < steps; step++) faults.AddRange(Differences($"skipped in step {step}", unbroken, SkipIn(Copy(before), step)));
        return after;
    }

    Ending KillInEveryStep(string save, int steps)
    {
        for (int step = 0; step < steps; step++)
            Session(save, run =>
            {
                if (step == 0) Player.Play(TaskOf(run));
                Attend(run, () => Player.Playing?.Id == taskId && Player.StepIndex >= step || Player.Playing == null && !Player.Has(taskId));
                if (step < steps - 1) PlayIntoStep(run);
            });
        return Finish(save, _ => { });
    }

    Ending SkipIn(string save, int step) => Finish(save, run =>
    {
        Player.Play(TaskOf(run));
        Attend(run, () => Player.StepIndex >= step || !Player.Has(taskId));
        PlayIntoStep(run);
        if (Player.Playing?.Id == taskId) Player.SkipAll();
    });

    static void PlayIntoStep(Run run)
    {
        var (step, until) = (Player.CurrentStep, run.Clock.Time + IntoTheStep);
        while (Player.CurrentStep == step && run.Clock.Time < until) run.Step();
    }

    /// <summary>The town when the task has ended, and as the next start would find it.</summary>
    Ending Finish(string save, Action<Run> begin)
    {
        List<string> seen = [], stored = [];
        Session(save, run =>
        {
            int recorded = 0;
            Player.Recorded += task =>
            {
                if (task.Id != taskId) return;
                recorded++;
                stored = Stored(run);
            };
            begin(run);
            Attend(run, () => !Player.Has(taskId));
            if (!TaskOf(run).IsDayFinishTask) seen = Settled(run);
            if (recorded > 1) seen.Add("recorded twice");
        });
        return new(seen, stored);
    }

    static List<string> Settled(Run run)
    {
        run.Play(Settling);
        return [.. TownSight.Now(), .. TownSight.LeftOvers(), $"dark {MetaContainer.Scenery!.Dark.IsShown}"];
    }

    List<string> Stored(Run run)
    {
        var store = run.Get<MetaDataRepository>();
        return [$"day {store.GetCurrentDay()} finished {store.IsTaskFinished(taskId)} half {store.GetTwoStepTaskProgress(TaskOf(run))}", .. TownSight.Now().Select(Unturned)];
    }

    /// <summary>A last turn, or a jump to the end, is still under way in the frame that ends a task.</summary>
    static string Unturned(string line) => line.Split(" facing ")[0];

    IEnumerable<string> Differences(string how, Ending wanted, Ending got)
    {
        List<string> all = [.. wanted.Seen, .. wanted.Stored], others = [.. got.Seen, .. got.Stored];
        return all.Except(others).Select(line => $"{taskId} {how} lacks: {line}").Concat(others.Except(all).Select(line => $"{taskId} {how} has: {line}"));
    }

    TaskModel TaskOf(Run run) => run.Get<MetaDataRepository>().FindTask(taskId)!;

    void Attend(Run run, Func<bool> isDone)
    {
        var spectator = new Spectator(run) { Reads = false };
        for (double until = run.Clock.Time + Longest; !isDone(); run.Step())
        {
            if (run.Clock.Time > until) throw new TimeoutException($"{taskId} stands still in its step {Player.StepIndex}.");
            spectator.Attend();
        }
    }

    /// <summary>One game, which ends as a killed one does: with what its last frame saved.</summary>
    static void Session(string save, Action<Run> play, bool opensMap = true)
    {
        using var run = new Run(new() { Strict = true, Data = Directory.CreateDirectory(save).FullName });
        using var here = run.Enter();
        Game.Prepare(run);
        if (opensMap) Screening.OpenMap(run);
        play(run);
        run.Get<Prefs>().CutOff();
    }

    string Copy(string save)
    {
        var copy = Directory.CreateDirectory(Path.Combine(folder, $"{++copies}"));
        foreach (var file in new DirectoryInfo(save).GetFiles()) file.CopyTo(Path.Combine(copy.FullName, file.Name));
        return copy.FullName;
    }
}
