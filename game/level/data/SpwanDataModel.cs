using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>The weighted lists that new items are drawn from.</summary>
public sealed class SpwanDataModel
{
    /// <summary>For the first fill of the board.</summary>
    [JsonPropertyName("sm")] public List<SpawnItemModel> SpawnItemModels { get; set; } = [];

    /// <summary>For what falls in during play; when empty, the first list serves.</summary>
    [JsonPropertyName("smi")] public List<SpawnItemModel> RuntimeSpawnItems { get; set; } = [];

    /// <summary>Percent of the new rockets that lie as <see cref="RocketType"/> says.</summary>
    [JsonPropertyName("rc")] public int RocketChance { get; set; } = 50;
    [JsonPropertyName("rt")] public RocketType RocketType { get; set; }
}
