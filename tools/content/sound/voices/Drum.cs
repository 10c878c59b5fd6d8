using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A goblet drum. Low notes are strokes in the middle of its skin, higher ones hit the rim.</summary>
sealed class Drum : Voice
{
    const double MaxDeepHertz = 150;

    protected override void Synthesize(Note note, float[] samples)
    {
        if (note.Hertz < MaxDeepHertz) AddDeepTone(note, samples);
        else AddRimTones(note, samples);
        AddSlap(note, samples);
        Fade(samples, note.AttackSeconds ?? .0007, note.Seconds * .25);
    }

    /// <summary>Adds the tone of a stroke in the middle. Its pitch starts higher and sinks quickly, like that of a real skin.</summary>
    static void AddDeepTone(Note note, float[] samples)
    {
        double phase = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            double time = i / (double)Mixer.Rate;
            double hertz = note.Hertz * (1 + .8 * Math.Exp(-time / .02));
            phase += hertz / Mixer.Rate;
            double deepStrength = Math.Exp(-5.5 * time / note.Seconds);  // from 1 down to almost 0 at the end of the note
            double deepTone = deepStrength * Math.Sin(2 * Math.PI * phase);
            // Small loudspeakers can't play the deep tone, so a higher one is added, which fades sooner.
            double highStrength = .4 * Math.Exp(-12 * time / note.Seconds);
            double highTone = highStrength * Math.Sin(2 * Math.PI * 2.3 * phase);
            samples[i] = (float)(deepTone + highTone);
        }
    }

    /// <summary>Adds the tones of a stroke on the rim. High ones fade faster than low ones.</summary>
    static void AddRimTones(Note note, float[] samples)
    {
        ReadOnlySpan<double> toneRatios = [1, 1.59, 2.14, 2.65];
        for (int i = 0; i < samples.Length; i++)
        {
            double time = i / (double)Mixer.Rate;
            double strength = 1;
            foreach (double ratio in toneRatios)
            {
                double decay = Math.Exp(-6 * ratio * time / note.Seconds);
                samples[i] += (float)(strength * decay * Math.Sin(2 * Math.PI * note.Hertz * ratio * time));
                strength *= .35 + .5 * note.Brightness;
            }
        }
    }

    /// <summary>Adds the short noise of the fingers on the skin.</summary>
    static void AddSlap(Note note, float[] samples)
    {
        var random = new StableRandom(note.Seed);
        var filter = new ToneFilter();
        filter.SetFrequency(note.Hertz < MaxDeepHertz ? 900 : 2400, sharpness: .8);
        float strength = (float)(note.Brightness + .16);
        int frames = Math.Min(samples.Length, Mixer.Rate / 40);  // a fortieth of a second
        const float FadeFrames = 220;  // after these, about a third of the noise is left
        for (int i = 0; i < frames; i++)
        {
            float decay = MathF.Exp(-i / FadeFrames);
            samples[i] += filter.BandPass(random.NextSigned()) * strength * decay;
        }
    }
}
