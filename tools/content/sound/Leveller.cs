using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Brings a sound to its loudness and leads its peaks under -1 dB.</summary>
static class Leveller
{
    const double Ceiling = .89;
    const double LookAhead = .0015, LetsGo = .05;

    /// <returns>How many decibels the highest peak was bent.</returns>
    public static double Bring(StereoBuffer sheet, double loud, Func<StereoBuffer, double> measure)
    {
        sheet.Scale(Loudness.ToFactor(loud - measure(sheet)));
        double bent = 0;
        for (int round = 0; round < 3 && Loudness.Peak(sheet) > Ceiling * 1.001; round++)
        {
            bent += Loudness.ToDecibels(Loudness.Peak(sheet) / Ceiling);
            Bend(sheet);
            double missing = loud - measure(sheet);
            if (missing < .1) break;
            sheet.Scale(Loudness.ToFactor(missing));
        }
        if (Loudness.Peak(sheet) > Ceiling) Bend(sheet);
        return bent;
    }

    /// <summary>Turned down a moment before each peak and up again after it, both sides alike.</summary>
    static void Bend(StereoBuffer sheet)
    {
        int ahead = (int)(LookAhead * Mixer.Rate);
        float[] gains = new float[sheet.Frames];
        for (int i = 0; i < gains.Length; i++)
            gains[i] = (float)Math.Min(1, Ceiling / Math.Max(Math.Abs(sheet.Left[i]), Math.Abs(sheet.Right[i])));
        float letsGo = (float)Math.Exp(-1 / (LetsGo * Mixer.Rate)), gain = 1;
        for (int i = 0; i < gains.Length; i++) gains[i] = gain = Math.Min(gains[i], 1 - (1 - gain) * letsGo);
        float step = 1f / ahead;
        gain = 1;
        for (int i = gains.Length - 1; i >= 0; i--) gains[i] = gain = Math.Min(gains[i], gain + step);
        for (int i = 0; i < gains.Length; i++)
        {
            sheet.Left[i] *= gains[i];
            sheet.Right[i] *= gains[i];
        }
    }
}
