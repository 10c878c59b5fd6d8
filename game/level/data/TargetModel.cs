using System.Text.Json.Serialization;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>The targets of a level file.</summary>
public sealed class TargetModel
{
    [JsonPropertyName("ti")] public List<TargetItem> TargetItems { get; set; } = [];
}

/// <summary>
/// One target of a level file. For plain tiles the colour follows from the type, and <see cref="Color"/> is ignored. The game doesn't use
/// <see cref="HasMatchColor"/>.
/// </summary>
public sealed class TargetItem
{
    [JsonPropertyName("t")] public ItemType Type { get; set; }
    [JsonPropertyName("mh")] public bool HasMatchColor { get; set; }
    [JsonPropertyName("mc")] public MatchType Color { get; set; } = MatchType.None;
    [JsonPropertyName("c")] public int Count { get; set; }
}
