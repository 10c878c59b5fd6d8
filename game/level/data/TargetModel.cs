using System.Text.Json.Serialization;
using Wemble.Board;

namespace Wemble.Level;

public sealed class TargetModel
{
    [JsonPropertyName("ti")] public List<TargetItem> TargetItems { get; set; } = [];
}

/// <summary>One target. A plain tile's colour follows from its type, whatever <see cref="Color"/> says.</summary>
public sealed class TargetItem
{
    [JsonPropertyName("t")] public ItemType Type { get; set; }
    [JsonPropertyName("mh")] public bool HasMatchColor { get; set; }
    [JsonPropertyName("mc")] public MatchType Color { get; set; } = MatchType.None;
    [JsonPropertyName("c")] public int Count { get; set; }
}
