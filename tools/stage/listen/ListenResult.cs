using System.Text.Json.Serialization;

namespace Wemble.Stage;

/// <summary>What a recording was like to hear. Other programs read it.</summary>
/// <param name="Lufs">Loudness of the whole.</param>
/// <param name="MusicBelow">How far the music lies below the effects, in LU.</param>
/// <param name="PeakDb">The highest peak that came to the limiter, against full scale.</param>
/// <param name="GripDb">How far the limiter turned down at most.</param>
/// <param name="Bent">The share of samples that came out distorted.</param>
sealed record ListenResult(
    [property: JsonPropertyName("lufs")] double Lufs,
    [property: JsonPropertyName("musicBelow")] double MusicBelow,
    [property: JsonPropertyName("peakDb")] double PeakDb,
    [property: JsonPropertyName("gripDb")] double GripDb,
    [property: JsonPropertyName("bent")] double Bent);
