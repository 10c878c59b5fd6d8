using Wemble.Level;

namespace Wemble.Meta;

/// <summary>
/// How far the story has come: the day, where each task stands, and the gifts given. One stored value a fact; what changes in
/// one frame is saved together. A task is locked, open, half done, done (played, and not yet counted for its day) or finished.
/// </summary>
public sealed class MetaDataRepository(Run run)
{
    // SAVE: all keys of this file.
    const string DayKey = "Meta_Current_Day", NotifKey = "task_has_notif", LastTaskKey = "last_task_id";
    internal const string Open = "CurrentTask_", Done = "TaskDone_", Finished = "TaskFinished_", FirstHalf = "TwoStepTaskProgress_";

    readonly Prefs prefs = run.Get<Prefs>();

    /// <summary>The last level that this version has.</summary>
    public int MaxLevel => run.Get<LevelSource>().LastLevel;

    /// <summary>The start marks the map's lessons as seen: for builds that are tested by hand.</summary>
    public bool SkipTutorial => run.Get<Assets>().Load<Settings>("data/Meta/MetaDataRepository")!.SkipTutorial;

    internal sealed record Settings(bool SkipTutorial);

    /// <summary>As of the last <see cref="Load"/>.</summary>
    public int CurrentDayNumber { get; private set; }

    /// <summary>As of the last <see cref="Load"/>; null after the last day.</summary>
    public DayModel? CurrentDay { get; private set; }

    /// <summary>The day's open tasks, and those that wait to be shown as done. The task states fill them.</summary>
    public List<TaskModel> CurrentTasks { get; } = [];
    public List<TaskModel> DoneTasks { get; } = [];

    /// <summary>Whether the day of this number is on the device. All are, unless days are downloaded.</summary>
    public Func<int, bool> IsDayDownloaded { get; set; } = day => Online.OfflineContentReferenceContainer.Current.IsDayOnTheDevice(day);

    public event Action<bool> HasTaskManagerNotifUpdated = _ => { };

    /// <summary>There is a task that the player has not seen yet, or one that they can pay for.</summary>
    public bool HasTaskManagerNotif
    {
        get => prefs.Int(NotifKey) == 1;
        set
        {
            Store(NotifKey, value ? 1 : 0);
            HasTaskManagerNotifUpdated(value);
        }
    }

    /// <summary>The task that ended last.</summary>
    public string LastTaskId
    {
        get => prefs.Text(LastTaskKey, "0");
        set
        {
            prefs.Set(LastTaskKey, value);
            prefs.Save();
        }
    }

    /// <summary>One past the last, once the story is over. A damaged number is worked out anew from the tasks.</summary>
    public int GetCurrentDay() => prefs.Int(DayKey, 1) is >= 1 and var day && day <= DayCount + 1 ? day : FirstOpenDay();

    int FirstOpenDay() => GetDayDataList().Find(day => !day.Tasks.TrueForAll(IsTaskFinished))?.DayNumber ?? DayCount + 1;

    public void SaveDay(int day) => Store(DayKey, day);
    public void IncrementDay() => SaveDay(GetCurrentDay() + 1);

    List<Days> Days => run.Get<Assets>().Load<DayRepository>(DayRepository.Path)?.days ?? [];

    public int DayCount => Days.Count;

    public DayModel? FindDayModel(int dayNumber) =>
        Days.ElementAtOrDefault(dayNumber - 1) is { } day ? run.Get<Assets>().Load<DayModel>(day.DayModel) : null;

    /// <summary>A day beyond the last, or one that is not on the device, counts as the last one before it.</summary>
    public DayModel? CurrentOrLastDay() =>
        Enumerable.Range(1, Math.Min(GetCurrentDay(), DayCount)).Reverse().Select(FindDayModel).FirstOrDefault(day => day != null);

    /// <summary>A task of any day on the device, or a feature's scene.</summary>
    public TaskModel? FindTask(int id) =>
        run.Get<StoryBook>().Scene(id) ?? GetAvailableDayDataList().Select(day => day.FindTaskWithId(id)).FirstOrDefault(task => task != null);

    public void Load()
    {
        CurrentDayNumber = GetCurrentDay();
        CurrentDay = FindDayModel(CurrentDayNumber);
        if (CurrentDay != null) Clear();
    }

    public void Clear()
    {
        CurrentTasks.Clear();
        DoneTasks.Clear();
    }

    public List<DayModel> GetDayDataList() => [.. Enumerable.Range(1, DayCount).Select(FindDayModel).OfType<DayModel>()];

    /// <summary>The days on the device. There may be gaps.</summary>
    public List<DayModel> GetAvailableDayDataList() =>
        [.. Enumerable.Range(1, DayCount).Where(IsDayDownloaded).Select(FindDayModel).OfType<DayModel>()];

    public void AddTaskToCurrent(TaskModel task) => Store(Open + task.Id, 1);
    public bool IsInCurrentTask(TaskModel task) => prefs.Int(Open + task.Id) == 1;
    public void RemoveFromCurrent(TaskModel task) => Forget(Open + task.Id);

    public void AddCurrentTasks(IEnumerable<TaskModel> tasks)
    {
        foreach (var task in tasks) AddTaskToCurrent(task);
    }

    /// <summary>A first half is not done: call it before <see cref="SaveTaskFinished"/>, which records that half.</summary>
    public void AddTaskToDone(TaskModel task)
    {
        if (!IsInFirstHalf(task)) Store(Done + task.Id, 1);
    }

    public bool IsInDone(TaskModel task) => prefs.Int(Done + task.Id) == 1;
    public void RemoveFromDone(TaskModel task) => Forget(Done + task.Id);

    /// <summary>Of a task in halves, the first call records the first half only.</summary>
    public void SaveTaskFinished(TaskModel task) => Store((IsInFirstHalf(task) ? FirstHalf : Finished) + task.Id, 1);

    public bool IsTaskFinished(TaskModel task) => IsTaskFinished(task.Id);
    public bool IsTaskFinished(int taskId) => prefs.Int(Finished + taskId) == 1;
    public void RemoveTaskFinished(TaskModel task) => Forget(Finished + task.Id);

    public bool ArePrerequisitesFinished(TaskModel task) => task.PreRequairdModel.TrueForAll(IsTaskFinished);

    /// <returns>1 once the first half is played.</returns>
    public int GetTwoStepTaskProgress(TaskModel task) => prefs.Int(FirstHalf + task.Id);
    public void ProgressTwoStepTask(TaskModel task) => Store(FirstHalf + task.Id, 1);
    public void RemoveTwoStepTaskProgress(TaskModel task) => prefs.Delete(FirstHalf + task.Id);

    bool IsInFirstHalf(TaskModel task) => task.IsTwoStepTask && GetTwoStepTaskProgress(task) != 1;

    /// <summary>The steps that play when the task is begun now.</summary>
    public List<Step> StepsToPlay(TaskModel task) => task.IsTwoStepTask && !IsInFirstHalf(task) ? task.TaskStep2 : task.TaskStep;

    public bool HasDayProgress(int day) => prefs.Has($"Task_Day_{day}_Progress");

    /// <returns>0 to 1.</returns>
    public float GetDayProgress(int day) => prefs.Number($"Task_Day_{day}_Progress");

    public void SetDayProgress(int day, float fraction)
    {
        prefs.Set($"Task_Day_{day}_Progress", fraction);
        prefs.Save();
    }

    public void SaveRewardGiven(int day, int percent) => Store($"Task_Day_{day}_Reward_{percent}", 1);
    public void RemoveRewardGiven(int day, int percent) => Forget($"Task_Day_{day}_Reward_{percent}");
    public bool IsRewardGiven(int day, int percent) => prefs.Int($"Task_Day_{day}_Reward_{percent}") == 1;

    public void SetTotalTaskDone(int day, int total) => Store($"Task_Day_{day}_DoneCount", total);
    public int GetTotalTaskFinished(int day) => prefs.Int($"Task_Day_{day}_DoneCount");

    void Store(string key, int value)
    {
        prefs.Set(key, value);
        prefs.Save();
    }

    void Forget(string key)
    {
        prefs.Delete(key);
        prefs.Save();
    }
}
