using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The configuration of the hot streak. It comes from the server or from content/data/HotStreak/. SAVE: don't rename, because the server
/// uses these names too.
/// </summary>
public sealed class HotStreakModelV2
{
    [JsonPropertyName("is_active")] public bool IsActive { get; set; }
    [JsonPropertyName("start_level")] public int StartLevel { get; set; }

    /// <summary>The weekdays on which every streak ends. If empty, only a lost level ends a streak.</summary>
    [JsonPropertyName("resetHotStreakOnTheseDays")] public DayOfWeek[] ResetHotStreakOnTheseDays { get; set; } = [];

    /// <summary>The game's own configuration is always the same object. One from the server is read again each time.</summary>
    public static HotStreakModelV2 Current =>
        ABTestRepository.HotStreakConfigV2.Read<HotStreakModelV2>()
        ?? LocalizationUtil.LoadConfigsBasedOnGameID<HotStreakModelV2>("HotStreak/")[0];

    /// <summary>This configuration in the form in which the server sends it.</summary>
    public string GenerateJson() => $"\"hotstreak_config_v2\":{Host.StoredJson.Write(this)}";

    public bool HasResetTime() => ResetHotStreakOnTheseDays.Length > 0;

    /// <summary>The time until the next reset day begins. Today doesn't count, because it has already begun.</summary>
    public TimeSpan GetRemainingTimeTillHotStreakReset()
    {
        if (!HasResetTime()) return TimeSpan.Zero;
        var now = LocalTime.Now;
        var tomorrow = now.Date.AddDays(1);
        int daysAfterTomorrow = ResetHotStreakOnTheseDays.Min(day => TimeUtil.DaysBetween(tomorrow.DayOfWeek, day));
        return tomorrow.AddDays(daysAfterTomorrow) - now;
    }
}
