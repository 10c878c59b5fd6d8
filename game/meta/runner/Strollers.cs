using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The neighbours' life between the scenes. Whatever makes the map busy sends every one of them back at once.</summary>
sealed class Strollers : Component
{
    const double FirstRest = 4.5;

    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly PreviewFeatureModel previews = MetaContainer.PreviewFeatureModel!;
    readonly List<TaskRoutine> strolls = [];

    static MapServices Map => MapServices.Current;

    bool IsMapIdle => !state.IsMetaShowingPopup && state.IsMetaPopupWrapperDone && !state.IsMetaCurrentlyBusyWithStartUpTasks() && !previews.IsAssigned;

    protected override void Enabled()
    {
        state.OnMetaStateChanged += StopWondering;
        previews.OnAssignFinished += StopWondering;
    }

    protected override void Disabled()
    {
        state.OnMetaStateChanged -= StopWondering;
        previews.OnAssignFinished -= StopWondering;
    }

    protected override void Started()
    {
        foreach (var person in Run.Get<StoryBook>().Strolls) Begin(ProcessWondering(person));
    }

    /// <summary>Whoever has no stroll yet when first asked has none before the next visit.</summary>
    IEnumerator<Wait> ProcessWondering(CharacterWonderingConfig person)
    {
        bool IsThere() => Map.Visibility.IsVisible(person.Element) && Map.World.Get<ActivationComponent>(person.Element).IsActive;

        yield return Wait.Until(() => Map.Initializer.IsInitialized && IsThere());
        yield return Wait.Seconds(FirstRest);
        while (true)
        {
            yield return Wait.Until(() => IsMapIdle && IsThere());
            var due = person.taskModels.FindAll(Run.Get<MetaDataRepository>().ArePrerequisitesFinished);
            if (due.Count == 0) yield break;
            var stroll = MetaContainer.TaskRunLogic!.RunTask(due[Run.VisualRandom.Next(due.Count)], onFinished: null, TaskRunType.CharacterWondering);
            strolls.Add(stroll);
            yield return Wait.Until(() => stroll.IsFinished);
            Stop(stroll);
        }
    }

    void StopWondering()
    {
        while (strolls.Count > 0) Stop(strolls[^1]);
    }

    void Stop(TaskRoutine stroll)
    {
        strolls.Remove(stroll);
        MetaContainer.TaskRunLogic?.Stop(stroll, shouldRevertStates: true);
    }
}
