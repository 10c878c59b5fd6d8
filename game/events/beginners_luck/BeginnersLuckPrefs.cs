using System.Text.Json.Serialization;

namespace Wemble.Events;

/// <summary>The running window, the chest, and the tries at the present level. SAVE: the key names.</summary>
public static class BeginnersLuckPrefs
{
    const string MedalKey = "beginnersLuckMedalCount", MilestoneKey = "beginnersLuckCurrentMilestone", StartKey = "beginnersLuckStartTime",
        EndKey = "beginnersLuckEndTime", AttemptKey = "beginnersLuckLevelAttemptTimes";

    public static int MedalCount { get => Stored.Count(MedalKey); set => Stored.SetCount(MedalKey, value); }
    public static int CurrentMilestone { get => Stored.Count(MilestoneKey); set => Stored.SetCount(MilestoneKey, value); }

    public static StoredTime StartTime => new(StartKey);
    public static StoredTime EndTime => new(EndKey, Run.Current.Get<BeginnersLuckLogic>().Config.LongestWindow);

    public static LevelAttempt LastLevelAttempt
    {
        get => Stored.Json<LevelAttempt>(AttemptKey) ?? new();
        set => Stored.SetJson(AttemptKey, value.Attempts == 0 ? null : value);
    }

    /// <summary>The chests of one window.</summary>
    public static StoredPeriod Period => new("beginnersLuck", Run.Current.Get<Prefs>(), () => [MedalKey, MilestoneKey, StartKey, EndKey, AttemptKey]);
}

public sealed record LevelAttempt(
    [property: JsonPropertyName("beginnersLuckLevelNum")] int Level = 0,
    [property: JsonPropertyName("beginnersLuckAttemptTime")] int Attempts = 0);
