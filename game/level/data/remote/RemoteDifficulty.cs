using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>Spawn lists that the server gives to one level.</summary>
public sealed class RemoteDifficulty
{
    [JsonPropertyName("hism")] public bool HasInitItem { get; set; }
    [JsonPropertyName("ism")] public List<SpawnItemModel> InitSpawnItemModels { get; set; } = [];
    [JsonPropertyName("hrsm")] public bool HasRuntimeItem { get; set; }
    [JsonPropertyName("rsm")] public List<SpawnItemModel> RuntimeSpawnItems { get; set; } = [];
}
