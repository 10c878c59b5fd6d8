using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>The spawn lists that the server sends for one level, to be used in place of the level's own.</summary>
public sealed class RemoteSpawnLists
{
    [JsonPropertyName("hism")] public bool HasInitItem { get; set; }
    [JsonPropertyName("ism")] public List<SpawnItemModel> InitSpawnItemModels { get; set; } = [];
    [JsonPropertyName("hrsm")] public bool HasRuntimeItem { get; set; }
    [JsonPropertyName("rsm")] public List<SpawnItemModel> RuntimeSpawnItems { get; set; } = [];
}
