using Wemble.Inventory;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// The part of the cloud save that contains the player's progress in the story. SAVE: don't change the fields or their order.
/// </summary>
public sealed class TaskAndDayDataMarshal : IDataMarshal<TaskAndDayDataMarshal>
{
    const string CinematicKey = "CinematicFinishedKey";

    /// <summary>
    /// SAVE: this key stores the given gifts of days that were restored but aren't downloaded yet. The format is the same as in
    /// <see cref="DayRewards"/>.
    /// </summary>
    const string DaysToDownloadKey = "Task_Day_Restored_Rewards";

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
    public int CinematicFinishedKey, ScenarioVersion, LastMapId;

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();

    /// <summary>The list of task IDs for each state, with the prefix under which that state is stored on the device.</summary>
    (string KeyPrefix, List<int> TaskIds)[] ListsByKeyPrefix() =>
    [
        (MetaDataRepository.FinishedKeyPrefix, FinishedTasks),
        (MetaDataRepository.DoneKeyPrefix, DoneedTasks),
        (MetaDataRepository.FirstPartKeyPrefix, TwoStepTaskProgress),
        (MetaDataRepository.OpenKeyPrefix, CurrentTask),
    ];

    static List<string> StoredKeys(string prefix) => [.. Prefs.Names.Where(name => name.StartsWith(prefix, StringComparison.Ordinal))];

    /// <returns>The day's gifts. If the day isn't on the device, there are none.</returns>
    static IEnumerable<RewardProgressData> GiftsOf(int day)
    {
        var model = Store.FindDayModel(day);
        return model == null ? [] : Meta.DayProgress.GetRewardConfig(model);
    }

    static Dictionary<int, List<int>> GiftsFromDaysNotDownloaded =>
        RemoteEntry.Parse<Dictionary<int, List<int>>>(Prefs.Text(DaysToDownloadKey, "{}")) ?? [];

    public string GetKey() => nameof(TaskAndDayDataMarshal);

    public Task<TaskAndDayDataMarshal> BackupData()
    {
        var resume = Run.Current.Get<ResumeRecord>();
        CurrentDay = Store.GetCurrentDay();
        HasUnfinishedTask = resume.HasUnfinishedTask;
        UnfinishedTaskId = resume.UnfinishedTaskId;
        LastStepDone = resume.LastStepDone;

        // Fill the list of each state. The stored keys consist of the state's prefix and a task's ID.
        foreach (var (prefix, listToFill) in ListsByKeyPrefix())
        {
            var storedIds = StoredKeys(prefix).Select(key => int.Parse(key[prefix.Length..]));
            listToFill.AddRange(storedIds.Order());
        }

        // Begin with the gifts of days that were played on another device and aren't downloaded here. BackupDay adds the gifts of the
        // downloaded days.
        DayRewards = GiftsFromDaysNotDownloaded;
        int lastDay = Math.Min(CurrentDay, Store.DayCount);
        for (int day = 1; day <= lastDay; day++) BackupDay(day);

        HasTaskManagerNotiff = Store.HasTaskManagerNotif;
        LastTaskId = Store.LastTaskId;
        CinematicFinishedKey = Prefs.Int(CinematicKey);
        ScenarioVersion = ScenarioPrefs.ScenarioVersion;
        LastMapId = ScenarioMap.LastMapId;
        return Task.FromResult(this);
    }

    void BackupDay(int day)
    {
        if (Store.HasDayProgress(day)) DayProgress[day] = Store.GetDayProgress(day);
        int countedTasks = Store.GetTotalTaskFinished(day);
        if (countedTasks > 0) TaskDayDoneCount[day] = countedTasks;

        // 1 for each given gift, 0 for the others. Zeros at the end are left out.
        List<int> givenGifts = [.. GiftsOf(day).Select(gift => Store.IsRewardGiven(day, gift.Percent) ? 1 : 0)];
        int lastGivenGift = givenGifts.LastIndexOf(1);
        if (lastGivenGift >= 0) DayRewards[day] = givenGifts[..(lastGivenGift + 1)];
    }

    public Task RestoreData(TaskAndDayDataMarshal data)
    {
        Store.SaveDay(Math.Max(1, data.CurrentDay));
        Run.Current.Get<ResumeRecord>().Restore(data.HasUnfinishedTask ? data.UnfinishedTaskId : null, data.LastStepDone);

        // Replace the stored states of all tasks. Each key consists of a state's prefix and the ID of a task that is in this state.
        foreach (var (prefix, taskIds) in data.ListsByKeyPrefix())
        {
            StoredKeys(prefix).ForEach(Prefs.Delete);

            // Store that these tasks are in this state.
            ActiveTaskState(taskIds, prefix);
        }
        RestoreDays(data);
        Store.HasTaskManagerNotif = data.HasTaskManagerNotiff;
        Store.LastTaskId = data.LastTaskId ?? "0";
        Prefs.Set(CinematicKey, data.CinematicFinishedKey);  // despite its name, the field contains the value, not the key
        ScenarioPrefs.ScenarioVersion = Math.Max(1, data.ScenarioVersion);
        ScenarioMap.LastMapId = Math.Max(1, data.LastMapId);
        RestoreGiftsAndMaps(data.DayRewards);
        return Task.CompletedTask;
    }

    /// <summary>Stores on the device that these tasks are in the state to which the prefix belongs.</summary>
    static void ActiveTaskState(List<int> ids, string keyPrefix) => ids.ForEach(id => Prefs.Set(keyPrefix + id, 1));

    static void RestoreDays(TaskAndDayDataMarshal data)
    {
        StoredKeys("Task_Day_").ForEach(Prefs.Delete);
        foreach (var (day, progress) in data.DayProgress) Store.SetDayProgress(day, progress);
        foreach (var (day, count) in data.TaskDayDoneCount) Store.SetTotalTaskDone(day, count);
    }

    /// <summary>
    /// Called when the map opens, before it gives any gift. Completes the restore for days that were downloaded since then.
    /// </summary>
    internal static void RestoreDownloadedDays()
    {
        if (Prefs.Has(DaysToDownloadKey)) RestoreGiftsAndMaps(GiftsFromDaysNotDownloaded);
    }

    /// <summary>Stores which gifts the player has already received, and opens the maps that the story had opened.</summary>
    /// <param name="givenGifts">For each day, a list of its gifts: 1 if the player has received the gift, otherwise 0.</param>
    static void RestoreGiftsAndMaps(Dictionary<int, List<int>> givenGifts)
    {
        foreach (var (day, wereGiven) in givenGifts)
        {
            foreach (var (gift, wasGiven) in GiftsOf(day).Zip(wereGiven ?? []))
            {
                if (wasGiven == 1) Store.SaveRewardGiven(day, gift.Percent);
            }
        }
        OpenMapsOfFinishedTasks();

        // Days that aren't downloaded yet are restored later, by RestoreDownloadedDays().
        var daysToDownload = givenGifts.Where(entry => Store.FindDayModel(entry.Key) == null).ToDictionary();
        if (daysToDownload.Count > 0) Prefs.Set(DaysToDownloadKey, StoredJson.Write(daysToDownload));
        else Prefs.Delete(DaysToDownloadKey);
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
