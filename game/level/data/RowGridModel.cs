using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>One row of the board in a level file, with its cells from left to right.</summary>
public sealed class RowGridModel
{
    [JsonPropertyName("c")] public List<GridCellModel> Cells { get; set; } = [];
}
