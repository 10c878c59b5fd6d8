using System.Text.Json.Serialization;

namespace Wemble.Stage;

/// <summary>The measurements of a recording. They are written as JSON.</summary>
/// <param name="Lufs">The loudness of everything together.</param>
/// <param name="MusicBelow">How much quieter the music is than the effects, in LU.</param>
/// <param name="PeakDb">The highest peak before the limiter. 0 dB is full scale.</param>
/// <param name="MaxReductionDb">By how much the limiter turned the effects down, at most.</param>
/// <param name="DistortedShare">The share of distorted samples, from 0 to 1.</param>
sealed record ListenResult(
    [property: JsonPropertyName("lufs")] double Lufs,
    [property: JsonPropertyName("musicBelow")] double MusicBelow,
    [property: JsonPropertyName("peakDb")] double PeakDb,
    [property: JsonPropertyName("gripDb")] double MaxReductionDb,
    [property: JsonPropertyName("bent")] double DistortedShare);
