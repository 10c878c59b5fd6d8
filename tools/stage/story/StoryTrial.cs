using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>Plays one task of a day unbroken, then killed in every step, then skipped from every step. All must leave the same town.</summary>
sealed class StoryTrial(int taskId) : IDisposable
{
    const double IntoTheStep = .3, Longest = 400, Settling = 2.2;

    readonly TempFolder folder = new();
    readonly List<string> ending = [];
    int copies;

    static ScenarioPlayer Player => MetaContainer.ScenarioPlayer!;

    public void Dispose() => folder.Dispose();

    /// <summary>What went wrong, in words; of a task in halves, in both.</summary>
    public List<string> Faults(bool kills = true, bool skips = true)
    {
        string before = Path.Combine(folder, "before");
        int halves = 1;
        Session(before, run =>
        {
            Screening.BringTownTo(run, taskId);
            run.Step();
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
            Begin(run);
        });
        if (kills) faults.AddRange(Differences("killed", unbroken, KillInEveryStep(Copy(before), steps)));
        for (int step = 0; skips && step < steps; step++) faults.AddRange(Differences($"skipped in step {step}", unbroken, SkipIn(Copy(before), step)));
        return after;
    }

    List<string> KillInEveryStep(string save, int steps)
    {
        for (int step = 0; step < steps && ending.Count == 0; step++)
            Session(save, run =>
            {
                if (step == 0) Begin(run);
                Attend(run, () => Player.Playing?.Id == taskId && Player.StepIndex >= step || !Player.IsRequested(taskId));
                PlayIntoStep(run);
            });
        return Finish(save, _ => { });
    }

    List<string> SkipIn(string save, int step) => Finish(save, run =>
    {
        Begin(run);
        Attend(run, () => Player.StepIndex >= step || !Player.IsRequested(taskId));
        PlayIntoStep(run);
        if (Player.Playing?.Id == taskId) Player.SkipAll();
    });

    /// <summary>A day's start has begun by itself.</summary>
    void Begin(Run run)
    {
        if (!Player.IsRequested(taskId)) Player.Play(TaskOf(run));
    }

    static void PlayIntoStep(Run run)
    {
        var (step, until) = (Player.CurrentStep, run.Clock.Time + IntoTheStep);
        while (Player.CurrentStep == step && run.Clock.Time < until) run.Step();
    }

    /// <summary>The town in the frame that ended the task, and a little later. After a day's last task the next one has begun by then.</summary>
    List<string> Finish(string save, Action<Run> begin)
    {
        Session(save, run =>
        {
            begin(run);
            Attend(run, () => !Player.IsRequested(taskId));
            if (TaskOf(run).IsDayFinishTask) return;
            run.Play(Settling);
            ending.AddRange([.. TownSight.Now(), .. TownSight.LeftOvers(), $"dark {MetaContainer.Scenery!.BlackScreen.IsShown}"]);
        });
        List<string> all = [.. ending];
        ending.Clear();
        return all;
    }

    void NoteEnd(TaskModel task)
    {
        if (task.Id != taskId) return;
        var store = Run.Current.Get<MetaDataRepository>();
        ending.Add(ending.Count > 0 ? "a second end" : $"day {store.GetCurrentDay()} finished {store.IsTaskFinished(task)} half {store.GetTwoStepTaskProgress(task)}");
        ending.AddRange(TownSight.Now(withFollowers: false).Select(line => $"at the end {Unturned(line)}"));
    }

    /// <summary>A last turn is still under way in the frame that ends a task.</summary>
    static string Unturned(string line) => line.Split(" facing ")[0];

    IEnumerable<string> Differences(string how, List<string> wanted, List<string> got) =>
        wanted.Except(got).Select(line => $"{taskId} {how} lacks: {line}").Concat(got.Except(wanted).Select(line => $"{taskId} {how} has: {line}"));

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
    void Session(string save, Action<Run> play, bool opensMap = true)
    {
        using var run = new Run(new() { Strict = true, Data = Directory.CreateDirectory(save).FullName });
        using var here = run.Enter();
        Game.Prepare(run);
        if (opensMap)
        {
            Screening.OpenMap(run);
            Player.LastStepEnded += NoteEnd;
        }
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
