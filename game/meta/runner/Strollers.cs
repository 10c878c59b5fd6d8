using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Lets the characters stroll through the town while the player has nothing else to watch. As soon as a scene or a dialog begins, all of
/// them are back in their places at once. Some names call a stroll "wondering".
/// </summary>
sealed class Strollers : Component
{
    const double SecondsBeforeFirstStroll = 4.5;

    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly PreviewFeatureModel previews = MetaContainer.PreviewFeatureModel!;
    readonly List<TaskRoutine> strolls = [];

    static MapServices Map => MapServices.Current;

    // Not IsMetaShowingPopup: that is false as soon as any dialog closes, even if others are still open.
    bool IsMapIdle => !MainContainer.PopupManager.IsAnyDialogActive()
        && state.IsMetaPopupWrapperDone
        && !state.IsMetaCurrentlyBusyWithStartUpTasks()
        && !previews.IsPreviewOpen;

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
        foreach (var character in Run.Get<StoryBook>().Strolls) Begin(ProcessWondering(character));
    }

    /// <summary>Lets one character stroll again and again.</summary>
    IEnumerator<Wait> ProcessWondering(CharacterWonderingConfig character)
    {
        yield return Wait.Until(() => Map.Initializer.IsInitialized && IsOnShownMap());
        yield return Wait.Seconds(SecondsBeforeFirstStroll);
        while (true)
        {
            yield return Wait.Until(() => IsMapIdle && IsOnShownMap());

            var possibleStrolls = character.taskModels.FindAll(Run.Get<MetaDataRepository>().ArePrerequisitesFinished);
            if (possibleStrolls.Count == 0) yield break;  // the story hasn't come far enough; the next visit to the map checks again

            var strollTask = possibleStrolls[Run.VisualRandom.Next(possibleStrolls.Count)];
            var stroll = MetaContainer.TaskRunLogic!.RunTask(strollTask, onFinished: null, TaskRunType.CharacterWondering);
            strolls.Add(stroll);
            yield return Wait.Until(() => stroll.IsFinished);
            Stop(stroll);  // puts the character back in its place
        }

        bool IsOnShownMap() =>
            Map.Visibility.IsVisible(character.Element) && Map.World.Get<ActivationComponent>(character.Element).IsActive;
    }

    /// <summary>Ends all strolls and puts the characters back in their places.</summary>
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
