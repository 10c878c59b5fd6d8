using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Leads the player through the story on the map: what plays when it opens, what follows the end of a task, and the change of days.
/// </summary>
public sealed class StoryFlow(DayController dark, ScenarioPlayer player, TaskNews news) : Component
{
    const float NewDayVolume = .6f;
    const double MusicLowersAfter = .01, MusicReturnsAfter = 3.2;

    readonly MetaDataRepository store = Run.Current.Get<MetaDataRepository>();
    readonly ResumeRecord record = Run.Current.Get<ResumeRecord>();
    readonly TaskStates states = Run.Current.Get<TaskStates>();

    /// <summary>Opened and stored, and not yet announced.</summary>
    readonly List<TaskModel> opened = [];

    protected override void Created()
    {
        MetaContainer.StoryFlow = this;
        Run.Get<Story>().ShowTasks = ShowPopupTaskManager;
        player.Recorded += Record;
        player.Ended += GoOn;
    }

    protected override void Destroyed()
    {
        Run.Get<Story>().ShowTasks = null;
        player.Recorded -= Record;
        player.Ended -= GoOn;
    }

    /// <summary>Before the features ask where the story stands.</summary>
    public void FixNewTasks() => opened.AddRange(states.FixNewTasks());

    /// <summary>When the map opens: what was interrupted goes on, or the day's start plays, or the player is free.</summary>
    public void StartGameScenaro()
    {
        if (player.Interrupted is { } task) player.Resume(task);
        else if (UnplayedStart is { } start) player.Play(start);
        else Announce();
        MetaContainer.MetaStateModel.ShouldScenarioPlayTask = false;
    }

    /// <summary>That of a day which is not on the device waits; the list offers to fetch it.</summary>
    TaskModel? UnplayedStart =>
        store.CurrentDay?.GetStartTask() is { } start && !store.IsTaskFinished(start) && store.IsDayDownloaded(store.CurrentDayNumber) ? start : null;

    /// <summary>The stars are paid: a game that ends from here on plays the task at its next start.</summary>
    public void DoTaskAndCloseTaskManager(TaskModel task)
    {
        record.TaskStarted(task.Id);
        record.SetLastStepIndex(0);
        MainContainer.PopupManager.RemoveAllDialogs();
        player.Play(task);
    }

    public static void ShowPopupTaskManager()
    {
        var popups = MainContainer.PopupManager;
        if (!popups.TryToGetPopup<TaskInboxPopup>(out _)) popups.ShowDialog<TaskInboxPopup>(TaskInboxPopup.Path);
    }

    void Record(TaskModel task) => opened.AddRange(states.UpdateTaskStates(task));

    void GoOn(TaskModel task)
    {
        if (task.IsDayFinishTask && store.IsTaskFinished(task)) StartDay();
        else if (UnplayedStart is { } start && !player.Has(start.Id)) player.Play(start);  // a prize's scene was resumed before it
        else Announce();
    }

    /// <summary>The last day has ended in the dark. Where no start follows, nobody else would lift that.</summary>
    void StartDay()
    {
        if (UnplayedStart == null) dark.FadeAway();
        if (UnplayedStart is not { } start || !player.Has(start.Id)) StartGameScenaro();  // the previewer may have asked for it
        Object.Later(MusicLowersAfter, () =>
        {
            PlindoAudio.Play(AudioLibrary.CHANGING_DAY, volume: NewDayVolume);
            PlindoMusic.SetVolumeMeta(0);
        });
        Object.Later(MusicReturnsAfter, () => PlindoMusic.SetVolumeMeta(1));
    }

    void Announce()
    {
        news.Tell([.. opened]);
        opened.Clear();
    }
}
