using System.Text.Json.Serialization;

namespace Wemble.AdsAnalytics;

/// <summary>The server's settings for one kind of rewarded video. SAVE: don't change the names, because the server uses them.</summary>
public sealed class RewardAdInfo
{
    [JsonPropertyName("is_active")] public bool IsActive;
    [JsonPropertyName("start_level")] public int StartLevel;
    [JsonPropertyName("time_to_refill")] public int TimeToSeeVideoInMin;

    /// <summary>Reads the settings for the video that gives hearts.</summary>
    /// <returns>Null if the server's entry is missing, empty or unreadable. This is also reported as an error.</returns>
    public static RewardAdInfo? GetHeartAdData()
    {
        var entry = ABTestRepository.HeartAdData;
        var info = string.IsNullOrWhiteSpace(entry.Json) ? null : entry.Read<RewardAdInfo>();
        if (info == null) GameAnalytics.NewErrorEvent(ErrorSeverity.Info, entry.EmptyError!);
        return info;
    }
}
