using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Leads the player through the story on the map: what plays when it opens, what follows the end of a task, and the change of days.
/// </summary>
public sealed class StoryFlow(DayController dark, ScenarioPlayer player, TaskNews news) : Component
{
    const float ShortDark = .1f, NewDayVolume = .6f;
    const double MusicLowersAfter = .01, MusicReturnsAfter = 3.2;

    readonly MetaDataRepository store = Run.Current.Get<MetaDataRepository>();
    readonly ResumeRecord record = Run.Current.Get<ResumeRecord>();
    readonly TaskStates states = Run.Current.Get<TaskStates>();

    /// <summary>Opened and stored, and not yet announced.</summary>
    readonly List<TaskModel> opened = [];

    public TaskNews News => news;

    protected override void Created()
    {
        MetaContainer.StoryFlow = this;
        player.Recorded += Record;
        player.Ended += GoOn;
    }

    protected override void Destroyed()
    {
        player.Recorded -= Record;
        player.Ended -= GoOn;
    }

    /// <summary>Before the features ask where the story stands.</summary>
    public void FixNewTasks() => opened.AddRange(states.FixNewTasks());

    /// <summary>When the map opens and when a day begins: its start plays, or what was interrupted goes on, or the player is free.</summary>
    public void StartGameScenaro()
    {
        var day = store.CurrentDay;
        var interrupted = record.HasUnfinishedTask ? day?.FindTaskWithId(record.UnfinishedTaskId) : null;
        if (interrupted != null) player.Resume(interrupted);
        else if (day?.GetStartTask() is { } start && !store.IsTaskFinished(start)) player.Play(start);
        else
        {
            dark.ShowWithConfig("", ShortDark, delay: 0, fadeIn: false, disableFadeOut: false, finished: null);
            Announce();
        }
        MetaContainer.MetaStateModel.ShouldScenarioPlayTask = false;
    }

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
        else Announce();
    }

    void StartDay()
    {
        StartGameScenaro();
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
