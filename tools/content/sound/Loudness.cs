namespace Wemble.ContentBuilder.Sound;

/// <summary>Measures how loud a finished sound is, and converts between decibels and the factors for its samples.</summary>
static class Loudness
{
    /// <summary>The loudness of the loudest 0.4 seconds, in LUFS. Suits short sounds.</summary>
    public static double OfLoudestMoment(StereoBuffer buffer) => Measure(buffer).MaxLoudness;

    /// <summary>The average loudness in LUFS. Rests aren't counted. Suits tunes.</summary>
    public static double OfWholePiece(StereoBuffer buffer) => Measure(buffer).AverageLoudness;

    static LoudnessMeter Measure(StereoBuffer buffer)
    {
        var meter = new LoudnessMeter();
        for (int i = 0; i < buffer.Frames; i++) meter.AddSamples(buffer.Left[i], buffer.Right[i]);
        return meter;
    }

    /// <summary>The highest absolute value of all samples.</summary>
    public static double Peak(StereoBuffer buffer)
    {
        float peak = 0;
        foreach (float sample in buffer.Left) peak = Math.Max(peak, Math.Abs(sample));
        foreach (float sample in buffer.Right) peak = Math.Max(peak, Math.Abs(sample));
        return peak;
    }

    public static double ToDecibels(double factor) => 20 * Math.Log10(Math.Max(factor, 1e-6));
    public static double ToFactor(double decibels) => Math.Pow(10, decibels / 20);
}
