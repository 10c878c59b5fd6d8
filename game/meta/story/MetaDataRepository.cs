using Wemble.Level;

namespace Wemble.Meta;

/// <summary>
/// Stores the player's progress in the story: the current day, the state of each task, and which gifts of a day were given. Everything that
/// changes in one frame is saved together.
/// <para>
/// A task is locked, then open, then finished. A task in two parts also stores that the first part was played. A finished task is also
/// "done" until the task list has counted it for its day.
/// </para>
/// </summary>
public sealed class MetaDataRepository(Run run)
{
    // SAVE: don't change the keys of this file.
    const string DayKey = "Meta_Current_Day", NotifKey = "task_has_notif", LastTaskKey = "last_task_id";
    internal const string OpenKeyPrefix = "CurrentTask_", DoneKeyPrefix = "TaskDone_", FinishedKeyPrefix = "TaskFinished_";
    internal const string FirstPartKeyPrefix = "TwoStepTaskProgress_";

    readonly Prefs prefs = run.Get<Prefs>();

    /// <summary>The number of the current day when <see cref="Load"/> was last called.</summary>
    public int CurrentDayNumber { get; private set; }

    /// <summary>The current day when <see cref="Load"/> was last called. Null if there is none, or if it isn't on the device.</summary>
    public DayModel? CurrentDay { get; private set; }

    /// <summary>The open tasks of the current day. <see cref="TaskStates"/> fills this list.</summary>
    public List<TaskModel> CurrentTasks { get; } = [];

    /// <summary>The tasks that were played, but not yet counted for the day. <see cref="TaskStates"/> fills this list.</summary>
    public List<TaskModel> DoneTasks { get; } = [];

    /// <summary>Finds out the current day. The lists of its tasks are empty until <see cref="TaskStates"/> fills them.</summary>
    public void Load()
    {
        CurrentDayNumber = GetCurrentDay();
        CurrentDay = FindDayModel(CurrentDayNumber);
        if (CurrentDay != null) Clear();
    }

    /// <summary>Empties the lists of open and done tasks. What is stored stays.</summary>
    public void Clear()
    {
        CurrentTasks.Clear();
        DoneTasks.Clear();
    }

    /// <returns>The number of the current day, from 1. When the story is over, it is one more than the number of days.</returns>
    public int GetCurrentDay()
    {
        int day = prefs.Int(DayKey, 1);
        bool isValid = day >= 1 && day <= DayCount + 1;
        return isValid ? day : FirstUnfinishedDay();
    }

    int FirstUnfinishedDay() => GetDayDataList().Find(day => !day.Tasks.TrueForAll(IsTaskFinished))?.DayNumber ?? DayCount + 1;

    /// <summary>Stores which day is the current one.</summary>
    public void SaveDay(int day) => Store(DayKey, day);
    public void IncrementDay() => SaveDay(GetCurrentDay() + 1);

    /// <summary>
    /// Whether the day with this number is on the device. In some versions of the game, later days have to be downloaded.
    /// </summary>
    public Func<int, bool> IsDayDownloaded { get; set; } =
        day => Online.OfflineContentReferenceContainer.Current.IsDayOnTheDevice(day);

    List<Days> Days => run.Get<Assets>().Load<DayRepository>(DayRepository.Path)?.days ?? [];

    public int DayCount => Days.Count;

    /// <returns>Null if there is no such day, or if it isn't on the device.</returns>
    public DayModel? FindDayModel(int dayNumber)
    {
        var day = Days.ElementAtOrDefault(dayNumber - 1);
        return day == null ? null : run.Get<Assets>().Load<DayModel>(day.DayModel);
    }

    /// <returns>The current day. If the story is over or the day isn't on the device, this is the last available day before it.</returns>
    public DayModel? CurrentOrLastDay() =>
        Enumerable.Range(1, Math.Min(GetCurrentDay(), DayCount)).Reverse().Select(FindDayModel).FirstOrDefault(day => day != null);

    /// <summary>Returns every day whose file can be loaded, without asking <see cref="IsDayDownloaded"/>.</summary>
    public List<DayModel> GetDayDataList() => [.. Enumerable.Range(1, DayCount).Select(FindDayModel).OfType<DayModel>()];

    /// <summary>Returns the days that are on the device. A day in between may be missing.</summary>
    public List<DayModel> GetAvailableDayDataList() =>
        [.. Enumerable.Range(1, DayCount).Where(IsDayDownloaded).Select(FindDayModel).OfType<DayModel>()];

    /// <summary>Finds a task of any day on the device, or a scene of a feature.</summary>
    public TaskModel? FindTask(int id)
    {
        var scene = run.Get<StoryBook>().Scene(id);
        return scene ?? GetAvailableDayDataList().Select(day => day.FindTaskWithId(id)).FirstOrDefault(task => task != null);
    }

    public void AddTaskToCurrent(TaskModel task) => Store(OpenKeyPrefix + task.Id, 1);
    public bool IsInCurrentTask(TaskModel task) => prefs.Int(OpenKeyPrefix + task.Id) == 1;
    public void RemoveFromCurrent(TaskModel task) => Delete(OpenKeyPrefix + task.Id);

    public void AddCurrentTasks(IEnumerable<TaskModel> tasks)
    {
        foreach (var task in tasks) AddTaskToCurrent(task);
    }

    /// <summary>
    /// Marks a finished task as done, so that the task list counts it for the day's progress. Does nothing while a task in two parts is in
    /// its first part.
    /// </summary>
    public void AddTaskToDone(TaskModel task)
    {
        if (!IsInFirstPart(task)) Store(DoneKeyPrefix + task.Id, 1);
    }

    public bool IsInDone(TaskModel task) => prefs.Int(DoneKeyPrefix + task.Id) == 1;
    public void RemoveFromDone(TaskModel task) => Delete(DoneKeyPrefix + task.Id);

    /// <summary>Marks a task as finished. For a task in two parts, the first call only records that the first part was played.</summary>
    public void SaveTaskFinished(TaskModel task) => Store((IsInFirstPart(task) ? FirstPartKeyPrefix : FinishedKeyPrefix) + task.Id, 1);

    public bool IsTaskFinished(TaskModel task) => IsTaskFinished(task.Id);
    public bool IsTaskFinished(int taskId) => prefs.Int(FinishedKeyPrefix + taskId) == 1;
    public void RemoveTaskFinished(TaskModel task) => Delete(FinishedKeyPrefix + task.Id);

    public bool ArePrerequisitesFinished(TaskModel task) => task.PreRequairdModel.TrueForAll(IsTaskFinished);

    /// <returns>1 if the first part of the task was played, otherwise 0.</returns>
    public int GetTwoStepTaskProgress(TaskModel task) => prefs.Int(FirstPartKeyPrefix + task.Id);
    public void ProgressTwoStepTask(TaskModel task) => Store(FirstPartKeyPrefix + task.Id, 1);

    /// <summary>Doesn't save: the callers change more values, and those are saved together with this one.</summary>
    public void RemoveTwoStepTaskProgress(TaskModel task) => prefs.Delete(FirstPartKeyPrefix + task.Id);

    /// <summary>Whether the task has two parts, and the first was played. This stays true when the whole task is finished.</summary>
    public bool IsFirstPartFinished(TaskModel task) => task.IsTwoStepTask && GetTwoStepTaskProgress(task) == 1;
    bool IsInFirstPart(TaskModel task) => task.IsTwoStepTask && !IsFirstPartFinished(task);

    /// <summary>Returns the steps of the part that is played next.</summary>
    public List<Step> StepsToPlay(TaskModel task) => IsFirstPartFinished(task) ? task.TaskStep2 : task.TaskStep;

    public bool HasDayProgress(int day) => prefs.Has($"Task_Day_{day}_Progress");

    /// <returns>Which share of the day's tasks is counted, from 0 to 1.</returns>
    public float GetDayProgress(int day) => prefs.Number($"Task_Day_{day}_Progress");

    public void SetDayProgress(int day, float fraction)
    {
        prefs.Set($"Task_Day_{day}_Progress", fraction);
        prefs.Save();
    }

    public void SaveRewardGiven(int day, int percent) => Store($"Task_Day_{day}_Reward_{percent}", 1);
    public void RemoveRewardGiven(int day, int percent) => Delete($"Task_Day_{day}_Reward_{percent}");
    public bool IsRewardGiven(int day, int percent) => prefs.Int($"Task_Day_{day}_Reward_{percent}") == 1;

    /// <summary>Stores how many tasks of a day its progress bar has counted.</summary>
    public void SetTotalTaskDone(int day, int total) => Store($"Task_Day_{day}_DoneCount", total);
    public int GetTotalTaskFinished(int day) => prefs.Int($"Task_Day_{day}_DoneCount");

    public event Action<bool> HasTaskManagerNotifUpdated = _ => { };

    /// <summary>Whether the task button has a badge, because there is a new task.</summary>
    public bool HasTaskManagerNotif
    {
        get => prefs.Int(NotifKey) == 1;
        set
        {
            Store(NotifKey, value ? 1 : 0);
            HasTaskManagerNotifUpdated(value);
        }
    }

    /// <summary>The ID of the task that was finished last.</summary>
    public string LastTaskId
    {
        get => prefs.Text(LastTaskKey, "0");
        set
        {
            prefs.Set(LastTaskKey, value);
            prefs.Save();
        }
    }

    /// <summary>The number of the last level in this version of the game.</summary>
    public int MaxLevel => run.Get<LevelSource>().LastLevel;

    /// <summary>Whether all lessons of the map are marked as seen when the game starts. Used in builds for testers.</summary>
    public bool SkipTutorial => run.Get<Assets>().Load<Settings>("data/Meta/MetaDataRepository")!.SkipTutorial;

    internal sealed record Settings(bool SkipTutorial);

    void Store(string key, int value)
    {
        prefs.Set(key, value);
        prefs.Save();
    }

    void Delete(string key)
    {
        prefs.Delete(key);
        prefs.Save();
    }
}
