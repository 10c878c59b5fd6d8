namespace Wemble.Host;

public enum RecordingForm : byte
{
    Mono,
    Stereo,

    /// <summary>Stereo, packed as an <see cref="OpusTape"/>: for what lasts longer than a gesture.</summary>
    Packed,
}

/// <summary>Where one recording lies in the file of all sounds.</summary>
/// <param name="Frames">Its length, 48,000 to a second.</param>
public readonly record struct Recording(int Offset, int Bytes, int Frames, RecordingForm Form)
{
    public double Seconds => Frames / (double)Mixer.Rate;
}
