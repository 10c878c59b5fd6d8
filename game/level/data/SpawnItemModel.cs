using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>One entry of a spawn list.</summary>
public sealed class SpawnItemModel
{
    [JsonPropertyName("t")] public SpawnType Type { get; set; }

    /// <summary>Its weight in the draw.</summary>
    [JsonPropertyName("p")] public int percent { get; set; }
    [JsonPropertyName("hm")] public bool hasMax { get; set; }

    /// <summary>Comes only while fewer of its kind lie on the board than the target still asks for.</summary>
    [JsonPropertyName("tl")] public bool targetLock { get; set; }

    /// <summary>How many of its kind and colour may lie on the board; 0 and less is no cap.</summary>
    [JsonPropertyName("m")] public int max { get; set; } = -1;
    [JsonPropertyName("l")] public int layer { get; set; }
}
