using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>A cell that a step of a lesson highlights.</summary>
public sealed class TutorialHighlighCell
{
    [JsonPropertyName("i")] public Vector2Int Indexes { get; set; }

    /// <summary>Whether a hand shows the player to tap this cell.</summary>
    [JsonPropertyName("ita")] public bool isTouchAnimation { get; set; }

    /// <summary>
    /// If true, the cell of the special item that was created last is highlighted instead, and <see cref="Indexes"/> is ignored.
    /// </summary>
    [JsonPropertyName("is")] public bool isSelectPreviousCell { get; set; }

    /// <summary>Whether the player can't tap the cell although it is highlighted.</summary>
    [JsonPropertyName("dt")] public bool distableTouch { get; set; }
}

/// <summary>A cell's column and row.</summary>
public readonly record struct Vector2Int([property: JsonPropertyName("x")] int X, [property: JsonPropertyName("y")] int Y);
