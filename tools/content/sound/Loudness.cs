namespace Wemble.ContentBuilder.Sound;

/// <summary>How loud a finished sheet is.</summary>
static class Loudness
{
    /// <summary>The loudest 0.4 seconds, in LUFS.</summary>
    public static double OfLoudestMoment(StereoBuffer sheet) => Heard(sheet).OfLoudestMoment;

    /// <summary>The whole piece, in LUFS; its rests do not count.</summary>
    public static double OfWholePiece(StereoBuffer sheet) => Heard(sheet).OfWholePiece;

    static LoudnessMeter Heard(StereoBuffer sheet)
    {
        var meter = new LoudnessMeter();
        for (int i = 0; i < sheet.Frames; i++) meter.AddSamples(sheet.Left[i], sheet.Right[i]);
        return meter;
    }

    public static double Peak(StereoBuffer sheet)
    {
        float peak = 0;
        foreach (float x in sheet.Left) peak = Math.Max(peak, Math.Abs(x));
        foreach (float x in sheet.Right) peak = Math.Max(peak, Math.Abs(x));
        return peak;
    }

    public static double ToDecibels(double factor) => 20 * Math.Log10(Math.Max(factor, 1e-6));
    public static double ToFactor(double decibels) => Math.Pow(10, decibels / 20);
}
