using System.Text.Json.Serialization;

namespace Wemble.AdsAnalytics;

/// <summary>Whether and from when a kind of film is offered. SAVE: the names are the server's too.</summary>
public sealed class RewardAdInfo
{
    [JsonPropertyName("is_active")] public bool IsActive;
    [JsonPropertyName("start_level")] public int StartLevel;
    [JsonPropertyName("time_to_refill")] public int TimeToSeeVideoInMin;

    /// <summary>Null where the entry is absent, empty or unreadable: each of these is reported as incorrect.</summary>
    public static RewardAdInfo? GetHeartAdData()
    {
        var entry = ABTestRepository.HeartAdData;
        var info = string.IsNullOrWhiteSpace(entry.Json) ? null : entry.Read<RewardAdInfo>();
        if (info == null) GameAnalytics.NewErrorEvent(ErrorSeverity.Info, entry.EmptyError!);
        return info;
    }
}
