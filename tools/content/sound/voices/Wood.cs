/*
 * Describes a struck sound to its base class by tone ratios and a decay, and adds a 12 ms burst of
 * filtered noise at its start.
 */
using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

sealed class Wood : RingingThing
{
    const double KnockSeconds = .012;

    protected override ReadOnlySpan<double> ToneRatios => [1, 2.42, 4.1, 6.7];
    protected override double HighToneDecay => .6;

    /// <summary>Adds a short noise, which quickly becomes quieter.</summary>
    protected override void AddKnock(Note note, float[] samples)
    {
        var random = new StableRandom(note.Seed);
        var filter = new ToneFilter();
        // The cutoff rises with pitch and brightness: 440 Hz at brightness .5 gives 440 * 5 = 2200
        // Hz.
        filter.SetFrequency(Math.Min(9000, note.Hertz * (2 + 6 * note.Brightness)), sharpness: .7);
        int frames = Math.Min(samples.Length, (int)(KnockSeconds * Mixer.Rate));
        for (int i = 0; i < frames; i++)
        {
            float remaining = 1 - i / (float)frames;
            samples[i] += filter.LowPass(random.NextSigned()) * remaining * remaining * (float)(.5 + note.Brightness);
        }
    }
}
