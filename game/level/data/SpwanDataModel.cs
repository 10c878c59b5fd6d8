using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>The spawn lists of a level: which items fill the board at the start, and which fall in later.</summary>
public sealed class SpwanDataModel
{
    /// <summary>The list for the start of the level.</summary>
    [JsonPropertyName("sm")] public List<SpawnItemModel> SpawnItemModels { get; set; } = [];

    /// <summary>The list for items that fall in during play. If it is empty, the list for the start is used.</summary>
    [JsonPropertyName("smi")] public List<SpawnItemModel> RuntimeSpawnItems { get; set; } = [];

    /// <summary>How many of the new rockets have the direction <see cref="RocketType"/>, in percent.</summary>
    [JsonPropertyName("rc")] public int RocketChance { get; set; } = 50;
    [JsonPropertyName("rt")] public RocketType RocketType { get; set; }
}
