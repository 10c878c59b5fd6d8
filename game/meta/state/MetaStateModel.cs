using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>What keeps the map busy. Greetings, story and wandering figures wait for each other by it.</summary>
public sealed class MetaStateModel
{
    bool isRunningTask, isShowingPopup;

    /// <summary>From the entry until the day's story is decided.</summary>
    public bool ShouldScenarioPlayTask { get; set; }

    /// <summary>Features that introduce themselves on the map have had their turn.</summary>
    public bool IsTaskSchedulerDone { get; set; }

    /// <summary>The greetings of this visit are over.</summary>
    public bool IsMetaPopupWrapperDone { get; set; } = true;

    /// <summary>Held by features that want the greetings to wait.</summary>
    public Busy PopupWrapperLockers { get; } = new("greetings wait");

    /// <summary>While true the back key does nothing.</summary>
    public bool EscapeLocker { get; set; }

    /// <summary>After each writing of the two below.</summary>
    public event Action OnMetaStateChanged = () => { };

    /// <summary>A story task or a preview plays.</summary>
    public bool IsMetaRunningTask { get => isRunningTask; set => Write(ref isRunningTask, value); }

    /// <summary>A dialog is open.</summary>
    public bool IsMetaShowingPopup { get => isShowingPopup; set => Write(ref isShowingPopup, value); }

    void Write(ref bool flag, bool value)
    {
        flag = value;
        OnMetaStateChanged();
    }

    /// <summary>The map opens: what the last visit left behind no longer counts.</summary>
    public void ResetToDefault() => ShouldScenarioPlayTask = IsTaskSchedulerDone = isRunningTask = isShowingPopup = false;

    public bool IsMetaCurrentlyBusyWithStartUpTasks() => IsMetaRunningTask || ShouldScenarioPlayTask || !IsTaskSchedulerDone;

    /// <summary>No scene plays or waits, and nothing holds the greetings back: a feature may come forward.</summary>
    public bool IsCalm => !IsMetaCurrentlyBusyWithStartUpTasks() && !PopupWrapperLockers.Any;

    /// <summary>The greetings are over too, and no dialog, lesson or cover lies over the map: what comes by itself may come now.</summary>
    public bool IsMapFree => IsMetaPopupWrapperDone && IsCalm && !MainContainer.PopupManager.IsAnyDialogActive() && Spotlight.Shown == null && !MainContainer.LoadingCanvas.IsActive;
}
