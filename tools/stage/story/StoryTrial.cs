using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// Tests one task of the story: plays it without a break, then again while the game is killed in every step, then once for every step from
/// which the player skips the rest. The town must be the same each time.
/// </summary>
sealed class StoryTrial(int taskId) : IDisposable
{
    // How long a step plays before the game is killed or the player skips.
    const double SecondsIntoTheStep = .3;

    // How long the town needs after a task until nothing moves.
    const double SecondsToSettle = 2.2;

    readonly TempFolder folder = new();

    /// <summary>
    /// The state of the story and the town at the end of the task, in words. Empty until <see cref="OnTaskEnded"/> notes it.
    /// </summary>
    readonly List<string> stateAtEnd = [];

    int copyCount;

    static ScenarioPlayer ScenarioPlayer => MetaContainer.ScenarioPlayer!;

    bool HasTaskEnded => stateAtEnd.Count > 0;

    public void Dispose() => folder.Dispose();

    /// <summary>Plays the task without a break, then with interruptions, and checks that the town is the same afterwards.</summary>
    /// <param name="killsGame">Whether to kill the game in every step of the task.</param>
    /// <param name="skipsSteps">Whether to let the player skip the rest of the task, once from every step.</param>
    /// <returns>What went wrong, in words.</returns>
    public List<string> FindFaults(bool killsGame = true, bool skipsSteps = true)
    {
        var (saveBefore, hasTwoHalves) = MakeSaveBeforeTask();
        List<string> faults = [];
        string saveAfter = TestTask(saveBefore, killsGame, skipsSteps, faults);

        // The player pays for some tasks twice, and plays one half each time. Until now, only the first half was tested.
        if (hasTwoHalves) TestTask(saveAfter, killsGame, skipsSteps, faults);
        return faults;
    }

    /// <summary>Makes a save in which the player is about to play this task.</summary>
    /// <returns>The folder with the save, and whether the task is played in two halves.</returns>
    (string SaveFolder, bool HasTwoHalves) MakeSaveBeforeTask()
    {
        string saveFolder = Path.Combine(folder, "before");
        bool hasTwoHalves = false;
        PlayAndKill(saveFolder, run =>
        {
            Screening.OpenMapBeforeTask(run, taskId);
            run.Step();  // the game saves its changes at the end of a frame
            hasTwoHalves = TaskOf(run).IsTwoStepTask;
        }, opensMap: false);
        return (saveFolder, hasTwoHalves);
    }

    /// <summary>Plays the task without a break, then with interruptions. Each difference between the results is a fault.</summary>
    /// <param name="saveBefore">The folder with the save of a player who is about to play the task.</param>
    /// <returns>The folder with the save afterwards.</returns>
    string TestTask(string saveBefore, bool killsGame, bool skipsSteps, List<string> faults)
    {
        int stepCount = 0;
        string saveAfter = Copy(saveBefore);
        var expected = PlayToEnd(saveAfter, run =>
        {
            stepCount = run.Get<MetaDataRepository>().StepsToPlay(TaskOf(run)).Count;
            StartTask(run);
        });
        if (killsGame) faults.AddRange(Differences("killed", expected, KillInEveryStep(Copy(saveBefore), stepCount)));
        if (skipsSteps)
        {
            for (int step = 0; step < stepCount; step++)
                faults.AddRange(Differences($"skipped in step {step}", expected, SkipFrom(step, Copy(saveBefore))));
        }
        return saveAfter;
    }

    /// <summary>Kills the game in each step of the task. Every start goes on with the save that the last kill has left.</summary>
    /// <returns>The state of the story and the town after the task.</returns>
    List<string> KillInEveryStep(string saveFolder, int stepCount)
    {
        for (int step = 0; step < stepCount && !HasTaskEnded; step++)
        {
            PlayAndKill(saveFolder, run =>
            {
                if (step == 0) StartTask(run);  // after a kill, the game itself goes on with the task
                ClickUntil(run, () => HasReachedStep() || !ScenarioPlayer.IsRequested(taskId));  // not requested: the task has ended
                PlayIntoStep(run);
            });

            bool HasReachedStep() => ScenarioPlayer.Playing?.Id == taskId && ScenarioPlayer.StepIndex >= step;
        }

        // Plays what the last kill has left of the task, if anything.
        return PlayToEnd(saveFolder, start: _ => { });
    }

    List<string> SkipFrom(int step, string saveFolder) => PlayToEnd(saveFolder, run =>
    {
        StartTask(run);
        ClickUntil(run, () => ScenarioPlayer.StepIndex >= step || !ScenarioPlayer.IsRequested(taskId));
        PlayIntoStep(run);
        if (ScenarioPlayer.Playing?.Id == taskId) ScenarioPlayer.SkipAll();
    });

    /// <summary>Starts the task. The first task of a day has already started by itself.</summary>
    void StartTask(Run run)
    {
        if (!ScenarioPlayer.IsRequested(taskId)) ScenarioPlayer.Play(TaskOf(run));
    }

    static void PlayIntoStep(Run run)
    {
        var step = ScenarioPlayer.CurrentStep;
        double end = run.Clock.Time + SecondsIntoTheStep;
        while (ScenarioPlayer.CurrentStep == step && run.Clock.Time < end) run.Step();
    }

    /// <summary>
    /// Plays until the task has ended and the town has settled. The game is then killed, so the save only has what was saved until then.
    /// </summary>
    /// <returns>
    /// The state in the frame in which the task ended, followed by the state after the town has settled. The second one is missing if the
    /// task was the last one of its day.
    /// </returns>
    List<string> PlayToEnd(string saveFolder, Action<Run> start)
    {
        List<string> stateAfterSettling = [];
        PlayAndKill(saveFolder, run =>
        {
            start(run);
            ClickUntil(run, () => !ScenarioPlayer.IsRequested(taskId));
            if (TaskOf(run).IsDayFinishTask) return;  // the next day begins at once
            run.Play(SecondsToSettle);
            stateAfterSettling.AddRange([.. TownDescription.Now(), .. TownDescription.SceneLeftovers()]);
            stateAfterSettling.Add($"dark {MetaContainer.Scenery!.BlackScreen.IsShown}");
        });

        // OnTaskEnded has filled stateAtEnd in the frame in which the task ended.
        List<string> state = [.. stateAtEnd, .. stateAfterSettling];
        stateAtEnd.Clear();  // for the next trial
        return state;
    }

    /// <summary>Called in the frame in which a task ends. Notes the state of the story and the town, which the trials compare.</summary>
    void OnTaskEnded(TaskModel task)
    {
        if (task.Id != taskId) return;
        var story = Run.Current.Get<MetaDataRepository>();
        if (HasTaskEnded) stateAtEnd.Add("a second end");  // a fault: the comparison reports this line
        else stateAtEnd.Add($"day {story.GetCurrentDay()} finished {story.IsTaskFinished(task)} half {story.GetTwoStepTaskProgress(task)}");

        stateAtEnd.AddRange(TownDescription.Now(withLateChanges: false).Select(line => $"at the end {line}"));
    }

    IEnumerable<string> Differences(string trial, List<string> expected, List<string> actual)
    {
        var missing = expected.Except(actual).Select(line => $"{taskId} {trial} lacks: {line}");
        var unexpected = actual.Except(expected).Select(line => $"{taskId} {trial} has: {line}");
        return missing.Concat(unexpected);
    }

    TaskModel TaskOf(Run run) =>
        run.Get<MetaDataRepository>().FindTask(taskId) ?? throw new FormatException($"The story has no task '{taskId}'.");

    /// <summary>Clicks through the scenes, without time to read, until the condition is true.</summary>
    void ClickUntil(Run run, Func<bool> isDone)
    {
        var spectator = new Spectator(run) { TakesTimeToRead = false };
        double end = run.Clock.Time + Screening.MaxSecondsOfATask;
        while (!isDone())
        {
            if (run.Clock.Time > end) throw new TimeoutException($"{taskId} stands still in its step {ScenarioPlayer.StepIndex}.");
            spectator.AnswerIfReady();
            run.Step();
        }
    }

    /// <summary>Starts the game with this save, plays, and then kills the game.</summary>
    void PlayAndKill(string saveFolder, Action<Run> play, bool opensMap = true)
    {
        using var run = new Run(new() { Strict = true, Data = Directory.CreateDirectory(saveFolder).FullName });
        using var here = run.Enter();
        Game.Prepare(run);
        if (opensMap)
        {
            Screening.OpenMap(run);
            ScenarioPlayer.LastStepEnded += OnTaskEnded;
        }
        play(run);
        run.Get<Prefs>().CloseWithoutSaving();
    }

    /// <returns>The folder with the copy of the save.</returns>
    string Copy(string saveFolder)
    {
        copyCount++;
        var copy = Directory.CreateDirectory(Path.Combine(folder, $"{copyCount}"));
        foreach (var file in new DirectoryInfo(saveFolder).GetFiles()) file.CopyTo(Path.Combine(copy.FullName, file.Name));
        return copy.FullName;
    }
}
