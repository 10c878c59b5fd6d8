using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>A cell that a lesson's step lights.</summary>
public sealed class TutorialHighlighCell
{
    [JsonPropertyName("i")] public Vector2Int Indexes { get; set; }

    /// <summary>A hand taps on it.</summary>
    [JsonPropertyName("ita")] public bool isTouchAnimation { get; set; }

    /// <summary>Stands for the cell touched in the step before, wherever that was.</summary>
    [JsonPropertyName("is")] public bool isSelectPreviousCell { get; set; }

    /// <summary>Lit, but it takes no tap.</summary>
    [JsonPropertyName("dt")] public bool distableTouch { get; set; }
}

/// <summary>Column and row.</summary>
public readonly record struct Vector2Int([property: JsonPropertyName("x")] int X, [property: JsonPropertyName("y")] int Y);
