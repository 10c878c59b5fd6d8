using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>From when on wins in a row count, and when they begin anew: content/data/HotStreak/. SAVE: the names are the server's too.</summary>
public sealed class HotStreakModelV2
{
    [JsonPropertyName("is_active")] public bool IsActive { get; set; }
    [JsonPropertyName("start_level")] public int StartLevel { get; set; }

    /// <summary>None: never.</summary>
    [JsonPropertyName("resetHotStreakOnTheseDays")] public DayOfWeek[] ResetHotStreakOnTheseDays { get; set; } = [];

    public static HotStreakModelV2 Current =>
        ABTestRepository.HotStreakConfigV2.Read<HotStreakModelV2>() ?? LocalizationUtil.LoadConfigsBasedOnGameID<HotStreakModelV2>("HotStreak/")[0];

    public string GenerateJson() => $"\"hotstreak_config_v2\":{Host.StoredJson.Write(this)}";

    public bool HasResetTime() => ResetHotStreakOnTheseDays.Length > 0;

    /// <summary>Until the next of those days begins; today's has begun already.</summary>
    public TimeSpan GetRemainingTimeTillHotStreakReset()
    {
        if (!HasResetTime()) return TimeSpan.Zero;
        var now = LocalTime.Now;
        var tomorrow = now.Date.AddDays(1);
        return tomorrow.AddDays(ResetHotStreakOnTheseDays.Min(day => TimeUtil.DaysBetween(tomorrow.DayOfWeek, day))) - now;
    }
}
