namespace Wemble.Meta;

/// <summary>Gives the features their turn after the day's story and before the greetings, which wait for it.</summary>
sealed class StartupTaskSchedulerLogic : Component
{
    // The features' requesters start in these.
    const int FramesToRegister = 4;

    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    protected override void Started() => Begin(Schedule());

    IEnumerator<Wait> Schedule()
    {
        while (!MetaContainer.MetaGameController!.IsMapInitialized || !StartGate.CanLoadGame) yield return Wait.Frame;
        state.IsTaskSchedulerDone = false;
        yield return Wait.Frames(FramesToRegister);
        while (state.IsMetaRunningTask) yield return Wait.Frame;
        var config = StartupTaskSchedulerConfig.Current;
        var asked = Run.Get<StartupTasks>().TaskRunners;
        var waiting = new Queue<IStartupTaskRunner>(asked.OrderByDescending(runner => config.featurePriorities.IndexOf(runner.GetFeatureType())));
        asked.Clear();
        try
        {
            yield return Wait.For(GiveTurns(waiting, config.maxPlayableScenarios));
            foreach (var runner in waiting) runner.OnTaskPlayRejected();
        }
        finally { state.IsTaskSchedulerDone = true; }
    }

    IEnumerator<Wait> GiveTurns(Queue<IStartupTaskRunner> waiting, int most)
    {
        for (int played = 0; ;)
        {
            while (state.ShouldScenarioPlayTask || state.IsMetaRunningTask) yield return Wait.Frame;
            if (!waiting.TryDequeue(out var runner)) yield break;
            if (!runner.CheckConditionsToPlayTask()) continue;
            yield return Wait.For(Play(runner));
            played++;
            bool isLast = runner.ShouldStopTaskScheduler() || played >= most;
            while (!runner.ReadyToGoNextTask() && !isLast) yield return Wait.Frame;
            if (isLast) yield break;
        }
    }

    static IEnumerator<Wait> Play(IStartupTaskRunner runner)
    {
        bool isOver = false;
        runner.OnBeforeTaskStart();
        if (runner.GetTaskRunType() == TaskRunType.Scenario) MetaContainer.ScenarioPlayer!.Play(runner.GetTask(), finished: () => isOver = true);
        else MetaContainer.PreviewFeatureModel!.SetPreview(PreviewFeatureConfigurationData.Automatic(runner.GetTask(), () => isOver = true));
        yield return Wait.Until(() => isOver);
        runner.OnAfterTaskDone();
    }
}
