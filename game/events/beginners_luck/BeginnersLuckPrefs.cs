using System.Text.Json.Serialization;

namespace Wemble.Events;

/// <summary>
/// The stored state of beginner's luck: when it runs, the current chest and its medals, and how often the player has tried the current
/// level. SAVE: don't change the key names.
/// </summary>
public static class BeginnersLuckPrefs
{
    const string MedalKey = "beginnersLuckMedalCount", ChestIndexKey = "beginnersLuckCurrentMilestone", StartKey = "beginnersLuckStartTime",
        EndKey = "beginnersLuckEndTime", AttemptKey = "beginnersLuckLevelAttemptTimes";

    public static int MedalCount { get => Stored.Count(MedalKey); set => Stored.SetCount(MedalKey, value); }

    /// <summary>The index of the chest that is being filled. After the last chest it is the number of chests.</summary>
    public static int CurrentChestIndex { get => Stored.Count(ChestIndexKey); set => Stored.SetCount(ChestIndexKey, value); }

    public static StoredTime StartTime => new(StartKey);
    public static StoredTime EndTime => new(EndKey, MaxWait: Run.Current.Get<BeginnersLuckLogic>().Config.LongestDuration);

    public static LevelAttempt LastLevelAttempt
    {
        get => Stored.Json<LevelAttempt>(AttemptKey) ?? new();
        set => Stored.SetJson(AttemptKey, value.Attempts == 0 ? null : value);
    }

    /// <summary>The period from start to end time. Ending it deletes all values here. They come back if a wrong clock ended it.</summary>
    public static StoredPeriod Period =>
        new("beginnersLuck", Run.Current.Get<Prefs>(), () => [MedalKey, ChestIndexKey, StartKey, EndKey, AttemptKey]);
}

/// <summary>The level that the player tried last, and how often.</summary>
public sealed record LevelAttempt(
    [property: JsonPropertyName("beginnersLuckLevelNum")] int Level = 0,
    [property: JsonPropertyName("beginnersLuckAttemptTime")] int Attempts = 0);
