using System.Text.Json.Serialization;

namespace Wemble.Events;

/// <summary>
/// An older configuration of the hot streak. The server may send it, but this version doesn't use it. SAVE: don't rename, because the
/// server uses these names.
/// </summary>
public sealed class HotStreakModel
{
    [JsonPropertyName("start_level")] public int StartLevel { get; set; }
    [JsonPropertyName("duration_min_hours")] public int DurationMin { get; set; }
    [JsonPropertyName("duration_max_hours")] public int DurationMax { get; set; }
    [JsonPropertyName("duration_level")] public int DurationLevel { get; set; }
    [JsonPropertyName("next_min_hours")] public int NextDurationMin { get; set; }
    [JsonPropertyName("next_max_hours")] public int NextDurationMax { get; set; }
    [JsonPropertyName("next_level")] public int NextLevel { get; set; }

    public static HotStreakModel? FromServer => ABTestRepository.HotStreakConfig.Read<HotStreakModel>();
}
