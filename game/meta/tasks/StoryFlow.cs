using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Decides which part of the story plays next: when the map opens, after a task has ended, and when a new day begins.
/// </summary>
public sealed class StoryFlow(DayController blackScreen, ScenarioPlayer player, TaskNews news) : Component
{
    const float NewDayVolume = .6f;
    const double MusicStopsAfter = .01, MusicReturnsAfter = 3.2;

    readonly MetaDataRepository store = Run.Current.Get<MetaDataRepository>();
    readonly ResumeRecord resumeRecord = Run.Current.Get<ResumeRecord>();
    readonly TaskStates states = Run.Current.Get<TaskStates>();

    /// <summary>The tasks that have opened, and that the player wasn't told about yet.</summary>
    readonly List<TaskModel> newTasks = [];

    protected override void Created()
    {
        MetaContainer.StoryFlow = this;
        Run.Get<Story>().ShowTasks = ShowPopupTaskManager;
        player.LastStepEnded += StoreTaskEnd;
        player.Ended += ContinueStory;
    }

    protected override void Destroyed()
    {
        Run.Get<Story>().ShowTasks = null;
        player.LastStepEnded -= StoreTaskEnd;
        player.Ended -= ContinueStory;
    }

    /// <summary>Opens all tasks that are due. Called when the map opens, before the features check how far the story has come.</summary>
    public void FixNewTasks() => newTasks.AddRange(states.FixNewTasks());

    /// <summary>
    /// Called when the map opens. Continues a task that was interrupted, or plays the day's first task. If there is neither, the player is
    /// told about new tasks.
    /// </summary>
    public void StartGameScenaro()
    {
        if (player.InterruptedTask is { } interruptedTask) player.Resume(interruptedTask);
        else if (UnplayedStartTask is { } startTask) player.Play(startTask);
        else AnnounceNewTasks();
        MetaContainer.MetaStateModel.IsStoryStarting = false;
    }

    /// <summary>
    /// The first task of the current day, if it wasn't played yet. Null if the day still has to be downloaded; the task list then offers
    /// the download.
    /// </summary>
    TaskModel? UnplayedStartTask
    {
        get
        {
            var start = store.CurrentDay?.GetStartTask();
            if (start == null || store.IsTaskFinished(start)) return null;
            return store.IsDayDownloaded(store.CurrentDayNumber) ? start : null;
        }
    }

    /// <summary>
    /// Plays a task that the player has just paid for. The begun task is stored at once, so if the game is closed now, it plays at the next
    /// start.
    /// </summary>
    public void DoTaskAndCloseTaskManager(TaskModel task)
    {
        resumeRecord.TaskStarted(task.Id);
        resumeRecord.SetLastStepIndex(0);
        MainContainer.PopupManager.RemoveAllDialogs();
        player.Play(task);
    }

    public static void ShowPopupTaskManager()
    {
        var popups = MainContainer.PopupManager;
        if (!popups.TryToGetPopup<TaskInboxPopup>(out _)) popups.ShowDialog<TaskInboxPopup>(TaskInboxPopup.Path);
    }

    void StoreTaskEnd(TaskModel task) => newTasks.AddRange(states.UpdateTaskStates(task));

    /// <summary>Called when a task has ended and the player can use the map again.</summary>
    void ContinueStory(TaskModel task)
    {
        bool isDayOver = task.IsDayFinishTask && store.IsTaskFinished(task);
        if (isDayOver) StartDay();
        // The start task may not have played yet, if an interrupted scene with a prize was continued before it.
        else if (UnplayedStartTask is { } startTask && !player.IsRequested(startTask.Id)) player.Play(startTask);
        else AnnounceNewTasks();
    }

    void StartDay()
    {
        // The day that is over has ended with a black screen. Usually the start task of the next day removes that screen. If there is no
        // start task to play, remove it here.
        if (UnplayedStartTask == null) blackScreen.FadeAway();

        // The previewer for developers may have started the start task already.
        bool isStartTaskPlaying = UnplayedStartTask is { } startTask && player.IsRequested(startTask.Id);
        if (!isStartTaskPlaying) StartGameScenaro();  // plays the start task, or tells about new tasks if there is none

        // The music is silent while the sound of the new day plays.
        Object.Later(MusicStopsAfter, () =>
        {
            PlindoAudio.Play(AudioLibrary.CHANGING_DAY, volume: NewDayVolume);
            PlindoMusic.SetVolumeMeta(0);
        });
        Object.Later(MusicReturnsAfter, () => PlindoMusic.SetVolumeMeta(1));
    }

    void AnnounceNewTasks()
    {
        news.Announce([.. newTasks]);
        newTasks.Clear();
    }
}
