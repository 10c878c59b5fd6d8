namespace Wemble.Host;

public enum RecordingForm : byte
{
    Mono,
    Stereo,

    /// <summary>Stereo, compressed as an <see cref="OpusTape"/>. Used for longer sounds.</summary>
    Compressed,
}

/// <summary>The position of a recording in the file with all sounds.</summary>
/// <param name="Frames">The length in frames. A second has 48,000.</param>
public readonly record struct Recording(int Offset, int Bytes, int Frames, RecordingForm Form)
{
    public double Seconds => Frames / (double)Mixer.Rate;
}
