namespace Wemble.ContentBuilder.Sound;

/// <summary>How loud a finished sheet is.</summary>
static class Loudness
{
    /// <summary>The loudest 0.4 seconds, in LUFS.</summary>
    public static double OfMoment(Sheet sheet) => Heard(sheet).OfMoment;

    /// <summary>The whole piece, in LUFS; its rests do not count.</summary>
    public static double OfPiece(Sheet sheet) => Heard(sheet).OfPiece;

    static LoudnessMeter Heard(Sheet sheet)
    {
        var meter = new LoudnessMeter();
        for (int i = 0; i < sheet.Frames; i++) meter.Hear(sheet.Left[i], sheet.Right[i]);
        return meter;
    }

    public static double Peak(Sheet sheet)
    {
        float peak = 0;
        foreach (float x in sheet.Left) peak = Math.Max(peak, Math.Abs(x));
        foreach (float x in sheet.Right) peak = Math.Max(peak, Math.Abs(x));
        return peak;
    }

    public static double Decibels(double factor) => 20 * Math.Log10(Math.Max(factor, 1e-6));
    public static double Factor(double decibels) => Math.Pow(10, decibels / 20);
}
