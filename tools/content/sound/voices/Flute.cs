using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// A reed flute: a tone with two overtones, the noise of breath, and a vibrato that begins late. With a low brightness it sounds like a
/// person who whistles.
/// </summary>
sealed class Flute : Voice
{
    const double VibratoHertz = 5, VibratoStart = .3, VibratoFadeIn = .4;

    public override bool IsSustained => true;
    public override double ReleaseSeconds => .12;

    protected override void Synthesize(Note note, float[] samples)
    {
        var random = new StableRandom(note.Seed);
        var breathFilter = new ToneFilter();
        double phase = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            double time = i / (double)Mixer.Rate;
            double hertz = note.HertzAt(time);
            // The vibrato changes both the pitch and the loudness.
            double vibratoStrength = Math.Clamp((time - VibratoStart) / VibratoFadeIn, 0, 1);
            double vibrato = vibratoStrength * Math.Sin(2 * Math.PI * VibratoHertz * time);
            double loudness = 1 + .08 * vibrato;
            phase += hertz * (1 + .006 * vibrato) / Mixer.Rate;

            double angle = 2 * Math.PI * phase;
            double overtones = .75 * Math.Sin(2 * angle) + .5 * Math.Sin(3 * angle);
            double tone = loudness * (Math.Sin(angle) + note.Brightness * overtones);

            // The breath is a noise about an octave above the tone, and strongest at the start. PERF: its filter follows the pitch only
            // every 64 samples.
            if (i % 64 == 0) breathFilter.SetFrequency(hertz * 2.1, sharpness: 1.2);
            double breathStrength = .05 + .16 * Math.Exp(-time / .03);
            samples[i] = (float)(tone + breathStrength * breathFilter.BandPass(random.NextSigned()));
        }
        double attackSeconds = note.AttackSeconds ?? Math.Min(.05, note.Seconds * .3);
        double releaseSeconds = Math.Min(ReleaseSeconds, note.Seconds * .35);
        Fade(samples, attackSeconds, releaseSeconds);
    }
}
