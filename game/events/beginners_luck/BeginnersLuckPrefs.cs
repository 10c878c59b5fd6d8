using System.Globalization;
using System.Text.Json.Serialization;

namespace Wemble.Events;

/// <summary>The running window, the chest, and the tries at the present level. SAVE: the key names, and times as local text.</summary>
public static class BeginnersLuckPrefs
{
    const string MedalKey = "beginnersLuckMedalCount", MilestoneKey = "beginnersLuckCurrentMilestone", StartKey = "beginnersLuckStartTime",
        EndKey = "beginnersLuckEndTime", AttemptKey = "beginnersLuckLevelAttemptTimes";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static int MedalCount { get => Stored.Int(MedalKey); set => Stored.Set(MedalKey, value); }
    public static int CurrentMilestone { get => Stored.Int(MilestoneKey); set => Stored.Set(MilestoneKey, value); }

    /// <summary>Null while none is stored.</summary>
    public static DateTime? StartTime => Time(StartKey);
    public static DateTime? EndTime => Time(EndKey);

    public static LevelAttempt LastLevelAttempt
    {
        get => Stored.Json<LevelAttempt>(AttemptKey) ?? new();
        set => Stored.SetJson(AttemptKey, value.Attempts == 0 ? null : value);
    }

    public static void SetWindow(DateTime start, DateTime end)
    {
        Prefs.Set(StartKey, start.ToString(CultureInfo.InvariantCulture));
        Prefs.Set(EndKey, end.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }

    public static void ClearAll() => Stored.Delete(MedalKey, MilestoneKey, StartKey, EndKey, AttemptKey);

    /// <summary>What can't be read lies as far back as can be.</summary>
    static DateTime? Time(string key) => Stored.Text(key) is not { } text ? null
        : DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time) ? time : DateTime.MinValue;
}

public sealed record LevelAttempt(
    [property: JsonPropertyName("beginnersLuckLevelNum")] int Level = 0,
    [property: JsonPropertyName("beginnersLuckAttemptTime")] int Attempts = 0);
