using Wemble.Inventory;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// The part of the cloud save that contains the player's progress in the story. SAVE: don't change the fields or their order.
/// </summary>
public sealed class TaskAndDayDataMarshal : IDataMarshal<TaskAndDayDataMarshal>
{
    const string CinematicKey = "CinematicFinishedKey";

    /// <summary>SAVE: the key of the restored <see cref="DayRewards"/> of days that aren't downloaded yet.</summary>
    const string GiftsOfUndownloadedDaysKey = "Task_Day_Restored_Rewards";

    public int CurrentDay;
    public bool HasUnfinishedTask;
    public int UnfinishedTaskId, LastStepDone;
    public List<int> FinishedTasks = [], DoneedTasks = [], TwoStepTaskProgress = [], CurrentTask = [];
    public Dictionary<int, float> DayProgress = [];

    /// <summary>For each day, which of its gifts were given: 1 for given, 0 for not given. Zeros at the end are left out.</summary>
    public Dictionary<int, List<int>> DayRewards = [];
    public List<int> RewardProgressDataPercent = [];
    public Dictionary<int, int> TaskDayDoneCount = [];
    public bool HasTaskManagerNotiff;
    public string? LastTaskId;
    public int CinematicFinishedKey, ScenarioVersion, LastMapId;  // despite its name, CinematicFinishedKey contains a value, not a key

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();

    static Dictionary<int, List<int>> GiftsOfUndownloadedDays =>
        RemoteEntry.Parse<Dictionary<int, List<int>>>(Prefs.Text(GiftsOfUndownloadedDaysKey, "{}")) ?? [];

    public string GetKey() => nameof(TaskAndDayDataMarshal);

    public Task<TaskAndDayDataMarshal> BackupData()
    {
        var resume = Run.Current.Get<ResumeRecord>();
        CurrentDay = Store.GetCurrentDay();
        HasUnfinishedTask = resume.HasUnfinishedTask;
        UnfinishedTaskId = resume.UnfinishedTaskId;
        LastStepDone = resume.LastStepDone;

        foreach (var (prefix, listToFill) in ListsByKeyPrefix())
        {
            var storedIds = StoredKeys(prefix).Select(key => int.Parse(key[prefix.Length..]));
            listToFill.AddRange(storedIds.Order());
        }

        // The player can have received gifts on another computer, on days that aren't downloaded here yet. Back up these gifts, too.
        DayRewards = GiftsOfUndownloadedDays;  // BackupDay adds the gifts of the downloaded days
        int lastDay = Math.Min(CurrentDay, Store.DayCount);
        for (int day = 1; day <= lastDay; day++) BackupDay(day);

        HasTaskManagerNotiff = Store.HasTaskManagerNotif;
        LastTaskId = Store.LastTaskId;
        CinematicFinishedKey = Prefs.Int(CinematicKey);
        ScenarioVersion = ScenarioPrefs.ScenarioVersion;
        LastMapId = ScenarioMap.LastMapId;
        return Task.FromResult(this);
    }

    /// <summary>
    /// The list of task IDs for each state of a task. On the device, a task in this state has a key that consists of the prefix and its ID.
    /// </summary>
    (string KeyPrefix, List<int> TaskIds)[] ListsByKeyPrefix() =>
    [
        (MetaDataRepository.FinishedKeyPrefix, FinishedTasks),
        (MetaDataRepository.DoneKeyPrefix, DoneedTasks),
        (MetaDataRepository.FirstPartKeyPrefix, TwoStepTaskProgress),
        (MetaDataRepository.OpenKeyPrefix, CurrentTask),
    ];

    static List<string> StoredKeys(string prefix) => [.. Prefs.Names.Where(name => name.StartsWith(prefix, StringComparison.Ordinal))];

    void BackupDay(int day)
    {
        if (Store.HasDayProgress(day)) DayProgress[day] = Store.GetDayProgress(day);
        int countedTasks = Store.GetTotalTaskFinished(day);
        if (countedTasks > 0) TaskDayDoneCount[day] = countedTasks;

        List<int> wereGiven = [.. GiftsOf(day).Select(gift => Store.IsRewardGiven(day, gift.Percent) ? 1 : 0)];

        // The gifts after the last given one needn't be saved: gifts that are missing in the save count as not given.
        int lastGivenGift = wereGiven.LastIndexOf(1);
        if (lastGivenGift >= 0) DayRewards[day] = wereGiven[..(lastGivenGift + 1)];
    }

    /// <returns>The day's gifts. If the day isn't on the device, there are none.</returns>
    static IEnumerable<RewardProgressData> GiftsOf(int day)
    {
        var model = Store.FindDayModel(day);
        return model == null ? [] : Meta.DayProgress.GetRewardConfig(model);
    }

    public Task RestoreData(TaskAndDayDataMarshal data)
    {
        Store.SaveDay(Math.Max(1, data.CurrentDay));
        Run.Current.Get<ResumeRecord>().Restore(data.HasUnfinishedTask ? data.UnfinishedTaskId : null, data.LastStepDone);

        // Replace the stored states of all tasks.
        foreach (var (prefix, taskIds) in data.ListsByKeyPrefix())
        {
            StoredKeys(prefix).ForEach(Prefs.Delete);
            ActiveTaskState(taskIds, prefix);  // stores the state of each task in the list
        }
        RestoreDays(data);
        Store.HasTaskManagerNotif = data.HasTaskManagerNotiff;
        Store.LastTaskId = data.LastTaskId ?? "0";
        Prefs.Set(CinematicKey, data.CinematicFinishedKey);
        ScenarioPrefs.ScenarioVersion = Math.Max(1, data.ScenarioVersion);
        ScenarioMap.LastMapId = Math.Max(1, data.LastMapId);
        RestoreGiftsAndMaps(data.DayRewards);
        return Task.CompletedTask;
    }

    /// <summary>Stores on the device that these tasks are in the state to which the prefix belongs.</summary>
    static void ActiveTaskState(List<int> ids, string keyPrefix) => ids.ForEach(id => Prefs.Set(keyPrefix + id, 1));

    static void RestoreDays(TaskAndDayDataMarshal data)
    {
        StoredKeys("Task_Day_").ForEach(Prefs.Delete);  // RestoreGiftsAndMaps stores the given gifts again
        foreach (var (day, progress) in data.DayProgress) Store.SetDayProgress(day, progress);
        foreach (var (day, count) in data.TaskDayDoneCount) Store.SetTotalTaskDone(day, count);
    }

    /// <summary>Called when the map opens, before it gives any gift. Completes the restore of days that are downloaded by now.</summary>
    internal static void RestoreDownloadedDays()
    {
        if (Prefs.Has(GiftsOfUndownloadedDaysKey)) RestoreGiftsAndMaps(GiftsOfUndownloadedDays);
    }

    /// <summary>Stores which gifts the player has already received, and opens the maps that the story had opened.</summary>
    static void RestoreGiftsAndMaps(Dictionary<int, List<int>> dayRewards)
    {
        foreach (var (day, wereGiven) in dayRewards)
        {
            foreach (var (gift, wasGiven) in GiftsOf(day).Zip(wereGiven ?? []))
            {
                if (wasGiven == 1) Store.SaveRewardGiven(day, gift.Percent);
            }
        }
        OpenMapsOfFinishedTasks();

        // Days without a model aren't downloaded yet. Their gifts are stored here, and restored after the download.
        var giftsOfUndownloadedDays = dayRewards.Where(entry => Store.FindDayModel(entry.Key) == null).ToDictionary();
        if (giftsOfUndownloadedDays.Count > 0) Prefs.Set(GiftsOfUndownloadedDaysKey, StoredJson.Write(giftsOfUndownloadedDays));
        else Prefs.Delete(GiftsOfUndownloadedDaysKey);
    }

    /// <summary>
    /// The cloud save contains only the map on which the story played last, so the other maps are found by the finished tasks.
    /// </summary>
    static void OpenMapsOfFinishedTasks()
    {
        var finishedTasks = Store.GetDayDataList().SelectMany(day => day.Tasks).Where(Store.IsTaskFinished);
        foreach (var step in finishedTasks.SelectMany(task => task.AllSteps))
        {
            if (step is { MapSwitch: true, SwitchScenarioMap: true }) ScenarioMap.SetMapIdAvailable(step.MapId, true);
        }
    }
}
