using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Tells what keeps the map busy. The story, the greetings and the strolling characters check it, so that they don't disturb each other.
/// </summary>
public sealed class MetaStateModel
{
    bool isRunningTask, isShowingPopup;

    /// <summary>True from the opening of the map until the story has begun its next scene or has none to play.</summary>
    public bool IsStoryStarting { get; set; }

    /// <summary>Whether the scenes in which features present themselves are over.</summary>
    public bool IsTaskSchedulerDone { get; set; }

    /// <summary>Whether the greetings of this visit are over.</summary>
    public bool IsMetaPopupWrapperDone { get; set; } = true;

    /// <summary>While any code holds this lock, the greetings wait.</summary>
    public Busy PopupWrapperLockers { get; } = new("greetings wait");

    /// <summary>Whether the back key is disabled.</summary>
    public bool EscapeLocker { get; set; }

    /// <summary>
    /// Raised whenever <see cref="IsMetaRunningTask"/> or <see cref="IsMetaShowingPopup"/> is set, even if the value stays the same.
    /// </summary>
    public event Action OnMetaStateChanged = () => { };

    /// <summary>Whether a scene of the story or a preview is playing.</summary>
    public bool IsMetaRunningTask { get => isRunningTask; set => SetAndNotify(ref isRunningTask, value); }

    /// <summary>True from the opening of a dialog until any dialog closes, even if others are still open.</summary>
    public bool IsMetaShowingPopup { get => isShowingPopup; set => SetAndNotify(ref isShowingPopup, value); }

    void SetAndNotify(ref bool flag, bool value)
    {
        flag = value;
        OnMetaStateChanged();
    }

    /// <summary>Called when the map opens, to clear the values of the last visit.</summary>
    public void ResetToDefault()
    {
        IsStoryStarting = false;
        IsTaskSchedulerDone = false;
        isRunningTask = false;
        isShowingPopup = false;
    }

    public bool IsMetaCurrentlyBusyWithStartUpTasks() => IsMetaRunningTask || IsStoryStarting || !IsTaskSchedulerDone;

    /// <summary>
    /// Whether no scene plays or is about to play, and the greetings don't have to wait. Features may then show something.
    /// </summary>
    public bool IsCalm => !IsMetaCurrentlyBusyWithStartUpTasks() && !PopupWrapperLockers.Any;

    /// <summary>
    /// Whether the player has nothing to do but look at the map: no scene, greeting, dialog, lesson or loading screen is left. Only then
    /// may a dialog open by itself.
    /// </summary>
    public bool IsMapFree => IsMetaPopupWrapperDone
        && IsCalm
        && !MainContainer.PopupManager.IsAnyDialogActive()
        && Spotlight.Shown == null
        && !MainContainer.LoadingCanvas.IsActive;
}
