using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>The gifts of one day, in the form in which the server sends them.</summary>
public sealed class DayRewardConfig
{
    [JsonPropertyName("current_day")] public int Day { get; set; }
    [JsonPropertyName("reward_data")] public List<RewardProgressData>? Rewards { get; set; }

    /// <summary>Writes the JSON that the server must send to a cohort of players, so that they get these gifts.</summary>
    public static string GenerateJson(List<DayRewardConfig> dayConfig) => StoredJson.Write(dayConfig);
}
