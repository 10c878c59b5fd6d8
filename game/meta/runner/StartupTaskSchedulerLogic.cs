namespace Wemble.Meta;

/// <summary>
/// When the map opens, plays the scenes in which features present themselves. They come after the day's story and before the greetings.
/// </summary>
sealed class StartupTaskSchedulerLogic : Component
{
    const int FramesToRegister = 4;

    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    protected override void Started() => Begin(Schedule());

    IEnumerator<Wait> Schedule()
    {
        while (!MetaContainer.MetaGameController!.IsMapInitialized || !StartGate.CanLoadGame) yield return Wait.Frame;
        state.IsTaskSchedulerDone = false;
        yield return Wait.Frames(FramesToRegister);  // meanwhile, each feature registers the scene that it wants to play
        while (state.IsMetaRunningTask) yield return Wait.Frame;

        var config = StartupTaskSchedulerConfig.Current;
        var registered = Run.Get<StartupTasks>().TaskRunners;
        // The last feature in the configured list has the highest priority.
        var waitingRunners = new Queue<IStartupTaskRunner>(
            registered.OrderByDescending(runner => config.featurePriorities.IndexOf(runner.GetFeatureType())));
        registered.Clear();
        try
        {
            yield return Wait.For(PlayInTurn(waitingRunners, config.maxPlayableScenarios));
            foreach (var runner in waitingRunners) runner.OnTaskPlayRejected();
        }
        finally { state.IsTaskSchedulerDone = true; }
    }

    IEnumerator<Wait> PlayInTurn(Queue<IStartupTaskRunner> waitingRunners, int maxTasks)
    {
        int playedTasks = 0;
        while (true)
        {
            // The day's story comes first.
            while (state.IsStoryStarting || state.IsMetaRunningTask) yield return Wait.Frame;
            if (!waitingRunners.TryDequeue(out var runner)) yield break;
            if (!runner.CheckConditionsToPlayTask()) continue;

            yield return Wait.For(Play(runner));
            playedTasks++;
            bool isLast = runner.ShouldStopTaskScheduler() || playedTasks >= maxTasks;
            if (isLast) yield break;
            while (!runner.ReadyToGoNextTask()) yield return Wait.Frame;
        }
    }

    static IEnumerator<Wait> Play(IStartupTaskRunner runner)
    {
        bool isOver = false;
        runner.OnBeforeTaskStart();
        if (runner.GetTaskRunType() == TaskRunType.Scenario)
        {
            MetaContainer.ScenarioPlayer!.Play(runner.GetTask(), finished: () => isOver = true);
        }
        else
        {
            // What this scene changes on the map is undone after it, as with every preview.
            var preview = PreviewFeatureConfigurationData.Automatic(runner.GetTask(), () => isOver = true);
            MetaContainer.PreviewFeatureModel!.SetPreview(preview);
        }
        yield return Wait.Until(() => isOver);

        // After a preview on the other map, a taxi takes the player back. Wait until it has arrived, because a dialog may open next.
        while (MetaContainer.TaskRunLogic!.IsReturningToMap || MetaContainer.MapSwitchLoader!.IsSwitching) yield return Wait.Frame;
        runner.OnAfterTaskDone();
    }
}
