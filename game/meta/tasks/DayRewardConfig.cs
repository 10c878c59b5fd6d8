using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>One day's gifts as the server sends them.</summary>
public sealed class DayRewardConfig
{
    [JsonPropertyName("current_day")] public int Day { get; set; }
    [JsonPropertyName("reward_data")] public List<RewardProgressData>? Rewards { get; set; }

    /// <summary>What to write into the configuration of a group of players, so that they get these.</summary>
    public static string GenerateJson(List<DayRewardConfig> dayConfig) => StoredJson.Write(dayConfig);
}
