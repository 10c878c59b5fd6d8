using System.Globalization;
using System.Text.Json.Serialization;
using Wemble.Host;

namespace Wemble.Events;

/// <summary>The running window, the chest, and the tries at the present level. SAVE: the key names, and times as local text.</summary>
public static class BeginnersLuckPrefs
{
    const string MedalKey = "beginnersLuckMedalCount", MilestoneKey = "beginnersLuckCurrentMilestone", StartKey = "beginnersLuckStartTime",
        EndKey = "beginnersLuckEndTime", AttemptKey = "beginnersLuckLevelAttemptTimes";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static int MedalCount { get => Prefs.Int(MedalKey); set => Write(MedalKey, value); }
    public static int CurrentMilestone { get => Prefs.Int(MilestoneKey); set => Write(MilestoneKey, value); }

    /// <summary>Null while none is stored.</summary>
    public static DateTime? StartTime => Time(StartKey);
    public static DateTime? EndTime => Time(EndKey);

    public static LevelAttempt LastLevelAttempt
    {
        get
        {
            try { return StoredJson.Read<LevelAttempt>(Prefs.Text(AttemptKey, "null")) ?? new(); }
            catch (System.Text.Json.JsonException) { return new(); }
        }
        set
        {
            if (value.Attempts == 0) Prefs.Delete(AttemptKey);
            else Prefs.Set(AttemptKey, StoredJson.Write(value));
            Prefs.Save();
        }
    }

    public static void SetWindow(DateTime start, DateTime end)
    {
        Prefs.Set(StartKey, start.ToString(CultureInfo.InvariantCulture));
        Prefs.Set(EndKey, end.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }

    public static void ClearAll()
    {
        foreach (string key in (string[])[MedalKey, MilestoneKey, StartKey, EndKey, AttemptKey]) Prefs.Delete(key);
        Prefs.Save();
    }

    /// <summary>What can't be read lies as far back as can be.</summary>
    static DateTime? Time(string key) => Prefs.TextOrNull(key) is not { } text ? null
        : DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time) ? time : DateTime.MinValue;

    static void Write(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}

public sealed record LevelAttempt(
    [property: JsonPropertyName("beginnersLuckLevelNum")] int Level = 0,
    [property: JsonPropertyName("beginnersLuckAttemptTime")] int Attempts = 0);
