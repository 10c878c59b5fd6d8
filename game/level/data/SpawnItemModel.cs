using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>One entry of a spawn list: an item that can fall into the board, and how likely it is.</summary>
public sealed class SpawnItemModel
{
    [JsonPropertyName("t")] public SpawnType Type { get; set; }

    /// <summary>The entry's weight in the random draw. The weights of a list needn't add up to 100.</summary>
    [JsonPropertyName("p")] public int percent { get; set; }
    [JsonPropertyName("hm")] public bool hasMax { get; set; }

    /// <summary>If true, the item falls in only while the board has fewer of its kind than the target still needs.</summary>
    [JsonPropertyName("tl")] public bool targetLock { get; set; }

    /// <summary>The most items of this kind and colour that may be on the board. Ignored if 0 or less, or if hasMax is false.</summary>
    [JsonPropertyName("m")] public int max { get; set; } = -1;
    [JsonPropertyName("l")] public int layer { get; set; }
}
