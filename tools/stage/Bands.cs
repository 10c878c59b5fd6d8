using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>How strong a sound is in each octave, in decibels: its loudest twentieth of a second, and on the whole.</summary>
sealed class Bands
{
    static readonly double[] middles = [125, 250, 500, 1000, 2000, 4000, 8000];
    const double Carries = 10;
    const int SlotFrames = Mixer.Rate / 20;

    readonly double[] loudest = new double[middles.Length], mean = new double[middles.Length];

    public Bands(StereoBuffer sheet)
    {
        for (int i = 0; i < middles.Length; i++) Measure(sheet, i);
    }

    void Measure(StereoBuffer sheet, int band)
    {
        ToneFilter left = new(), right = new();
        left.SetFrequency(middles[band], 1.41);
        right.SetFrequency(middles[band], 1.41);
        double slot = 0, all = 0, highest = 0;
        for (int i = 0; i < sheet.Frames; i++)
        {
            float l = left.BandPass(sheet.Left[i]), r = right.BandPass(sheet.Right[i]);
            slot += l * l + r * r;
            if (i % SlotFrames != SlotFrames - 1 && i != sheet.Frames - 1) continue;
            highest = Math.Max(highest, slot / SlotFrames);
            all += slot;
            slot = 0;
        }
        loudest[band] = Decibels(highest);
        mean[band] = Decibels(all / sheet.Frames);
    }

    static double Decibels(double power) => 10 * Math.Log10(power + 1e-12);

    /// <summary>How far this stands out of a tune in the octave where it does so best, among those that carry it.</summary>
    public double Above(Bands tune) =>
        Enumerable.Range(0, middles.Length).Where(i => loudest[i] > loudest.Max() - Carries).Max(i => loudest[i] - tune.mean[i]);

    public override string ToString() => string.Join(' ', mean.Select(m => $"{m,4:0}"));
}
