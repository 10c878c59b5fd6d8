using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The story in the cloud save. SAVE: the fields and their order.</summary>
public sealed class TaskAndDayDataMarshal : IDataMarshal<TaskAndDayDataMarshal>
{
    const string CinematicKey = "CinematicFinishedKey";

    /// <summary>SAVE: the claims of restored days that are not downloaded yet, as in <see cref="DayRewards"/>.</summary>
    const string WaitingKey = "Task_Day_Restored_Rewards";

    public int CurrentDay;
    public bool HasUnfinishedTask;
    public int UnfinishedTaskId, LastStepDone;
    public List<int> FinishedTasks = [], DoneedTasks = [], TwoStepTaskProgress = [], CurrentTask = [];
    public Dictionary<int, float> DayProgress = [];

    /// <summary>Of each day, 1 or 0 for its gifts in their order, up to the last one given.</summary>
    public Dictionary<int, List<int>> DayRewards = [];
    public List<int> RewardProgressDataPercent = [];
    public Dictionary<int, int> TaskDayDoneCount = [];
    public bool HasTaskManagerNotiff;
    public string? LastTaskId;
    public int CinematicFinishedKey, ScenarioVersion, LastMapId;

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();

    (string Prefix, List<int> Ids)[] States() =>
    [
        (MetaDataRepository.Finished, FinishedTasks), (MetaDataRepository.Done, DoneedTasks), (MetaDataRepository.FirstHalf, TwoStepTaskProgress), (MetaDataRepository.Open, CurrentTask),
    ];

    static List<string> StoredUnder(string prefix) => [.. Prefs.Names.Where(name => name.StartsWith(prefix, StringComparison.Ordinal))];

    static IEnumerable<int> GiftPercents(int day) => Store.FindDayModel(day) is { } model ? Meta.DayProgress.GetRewardConfig(model).Select(gift => gift.Percent) : [];

    static Dictionary<int, List<int>> WaitingClaims => RemoteEntry.Parse<Dictionary<int, List<int>>>(Prefs.Text(WaitingKey, "{}")) ?? [];

    public string GetKey() => nameof(TaskAndDayDataMarshal);

    public Task<TaskAndDayDataMarshal> BackupData()
    {
        var resume = Run.Current.Get<ResumeRecord>();
        (CurrentDay, HasUnfinishedTask, UnfinishedTaskId, LastStepDone) = (Store.GetCurrentDay(), resume.HasUnfinishedTask, resume.UnfinishedTaskId, resume.LastStepDone);
        foreach (var (prefix, ids) in States()) ids.AddRange(StoredUnder(prefix).Select(name => int.Parse(name[prefix.Length..])).Order());
        DayRewards = WaitingClaims;
        for (int day = 1; day <= Math.Min(CurrentDay, Store.DayCount); day++) BackupDay(day);
        (HasTaskManagerNotiff, LastTaskId, CinematicFinishedKey) = (Store.HasTaskManagerNotif, Store.LastTaskId, Prefs.Int(CinematicKey));
        (ScenarioVersion, LastMapId) = (ScenarioPrefs.ScenarioVersion, ScenarioMap.LastMapId);
        return Task.FromResult(this);
    }

    void BackupDay(int day)
    {
        if (Store.HasDayProgress(day)) DayProgress[day] = Store.GetDayProgress(day);
        if (Store.GetTotalTaskFinished(day) > 0) TaskDayDoneCount[day] = Store.GetTotalTaskFinished(day);
        List<int> given = [.. GiftPercents(day).Select(percent => Store.IsRewardGiven(day, percent) ? 1 : 0)];
        if (given.Contains(1)) DayRewards[day] = given[..(given.LastIndexOf(1) + 1)];
    }

    public Task RestoreData(TaskAndDayDataMarshal data)
    {
        Store.SaveDay(Math.Max(1, data.CurrentDay));
        Run.Current.Get<ResumeRecord>().Restore(data.HasUnfinishedTask ? data.UnfinishedTaskId : null, data.LastStepDone);
        foreach (var (prefix, ids) in data.States())
        {
            StoredUnder(prefix).ForEach(Prefs.Delete);
            ActiveTaskState(ids, prefix);
        }
        RestoreDays(data);
        (Store.HasTaskManagerNotif, Store.LastTaskId) = (data.HasTaskManagerNotiff, data.LastTaskId ?? "0");
        Prefs.Set(CinematicKey, data.CinematicFinishedKey);
        (ScenarioPrefs.ScenarioVersion, ScenarioMap.LastMapId) = (Math.Max(1, data.ScenarioVersion), Math.Max(1, data.LastMapId));
        TakeUpDays(data.DayRewards);
        return Task.CompletedTask;
    }

    static void ActiveTaskState(List<int> ids, string prefKey) => ids.ForEach(id => Prefs.Set(prefKey + id, 1));

    static void RestoreDays(TaskAndDayDataMarshal data)
    {
        StoredUnder("Task_Day_").ForEach(Prefs.Delete);
        foreach (var (day, progress) in data.DayProgress) Store.SetDayProgress(day, progress);
        foreach (var (day, count) in data.TaskDayDoneCount) Store.SetTotalTaskDone(day, count);
    }

    /// <summary>Before the map gives any gift: days may have been downloaded since the restore.</summary>
    internal static void TakeUpDownloadedDays()
    {
        if (Prefs.Has(WaitingKey)) TakeUpDays(WaitingClaims);
    }

    /// <summary>Only a day that is on the device tells which gifts it has and which maps it opens.</summary>
    static void TakeUpDays(Dictionary<int, List<int>> claims)
    {
        foreach (var (day, given) in claims)
            foreach (var (percent, _) in GiftPercents(day).Zip(given ?? []).Where(gift => gift.Second == 1)) Store.SaveRewardGiven(day, percent);
        OpenMapsOfFinishedTasks();
        var waiting = claims.Where(claim => Store.FindDayModel(claim.Key) == null).ToDictionary();
        if (waiting.Count > 0) Prefs.Set(WaitingKey, StoredJson.Write(waiting));
        else Prefs.Delete(WaitingKey);
    }

    /// <summary>The record names only the map that the story was at last.</summary>
    static void OpenMapsOfFinishedTasks()
    {
        foreach (var step in Store.GetDayDataList().SelectMany(day => day.Tasks).Where(Store.IsTaskFinished).SelectMany(task => task.AllSteps))
            if (step is { MapSwitch: true, SwitchScenarioMap: true }) ScenarioMap.SetMapIdAvailable(step.MapId, true);
    }
}
