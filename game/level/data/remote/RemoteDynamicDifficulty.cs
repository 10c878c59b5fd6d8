using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>The settings that the server sends for the dynamic difficulty of one level, to be used in place of the level's own.</summary>
public sealed class RemoteDynamicDifficulty
{
    [JsonPropertyName("a")] public bool isActive { get; set; }
    [JsonPropertyName("ddaes")] public bool HasDDAEasy1 { get; set; }
    [JsonPropertyName("ddaesm")] public SpwanDataModel? SpawnModelEasy1 { get; set; }
    [JsonPropertyName("ddae")] public bool HasDDAEasy2 { get; set; }
    [JsonPropertyName("ddaem")] public SpwanDataModel? SpawnModelEasy2 { get; set; }
    [JsonPropertyName("ddah")] public bool HasDDAHardLevel { get; set; }
    [JsonPropertyName("ddahm")] public SpwanDataModel? SpawnModelHard { get; set; }
}
