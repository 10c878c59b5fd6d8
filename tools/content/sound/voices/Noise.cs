namespace Wemble.ContentBuilder.Sound;

/// <summary>Noise around a certain pitch that quickly fades out: for earth, leaves, sparks or clothes.</summary>
class Noise : Voice
{
    protected override void Synthesize(Note note, float[] samples)
    {
        var random = new StableRandom(note.Seed);
        ToneFilter first = new(), second = new();  // with two filters, less of other pitches remains
        for (int i = 0; i < samples.Length; i++)
        {
            double progress = i / (double)samples.Length;  // from 0, the start of the note, to 1, its end
            // PERF: the filters follow the pitch only every 32 samples.
            if (i % 32 == 0)
            {
                double hertz = HertzAt(note, progress);
                first.SetFrequency(hertz, sharpness: .9 * note.Narrowness);
                second.SetFrequency(hertz, sharpness: .6 * note.Narrowness);
            }
            samples[i] = second.BandPass(first.BandPass(random.NextSigned())) * StrengthAt(progress);
        }
        Fade(samples, note.AttackSeconds ?? .0008, note.Seconds * .15);
    }

    /// <param name="progress">From 0, the start of the note, to 1, its end.</param>
    protected virtual double HertzAt(Note note, double progress) => note.HertzAt(progress * note.Seconds);

    /// <inheritdoc cref="HertzAt"/>
    protected virtual float StrengthAt(double progress) => (float)Math.Exp(-4 * progress);
}
