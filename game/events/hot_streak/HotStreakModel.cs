using System.Text.Json.Serialization;

namespace Wemble.Events;

/// <summary>The streak as older versions knew it, coming and going by hours. Servers still send it; no rule goes by it. SAVE: the names.</summary>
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
