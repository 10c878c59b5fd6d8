using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Something hard that rings when it is struck. It rings in several tones at once, and the high ones fade first.</summary>
abstract class RingingThing : Voice
{
    /// <summary>The frequencies of the tones, as multiples of the note's frequency.</summary>
    protected abstract ReadOnlySpan<double> ToneRatios { get; }

    /// <summary>How much faster high tones fade than low ones. At 0, all fade at the same speed.</summary>
    protected abstract double HighToneDecay { get; }

    protected override void Synthesize(Note note, float[] samples)
    {
        double strength = 1;
        foreach (double ratio in ToneRatios)
        {
            bool canBeHeard = note.Hertz * ratio < Mixer.Rate * .4;  // 19,200 Hertz
            if (canBeHeard) AddTone(note, samples, ratio, strength);
            strength *= .25 + .75 * note.Brightness;
        }
        AddKnock(note, samples);
        double attackSeconds = note.AttackSeconds ?? .0008;
        double releaseSeconds = Math.Min(.02, note.Seconds * .3);
        Fade(samples, attackSeconds, releaseSeconds);
    }

    /// <summary>Adds one of the tones in which the thing rings.</summary>
    /// <param name="ratio">How many times higher the tone is than the note.</param>
    void AddTone(Note note, float[] samples, double ratio, double strength)
    {
        double fadeSeconds = note.Seconds / (1 + HighToneDecay * (ratio - 1));  // high tones fade sooner
        // Each sample is weaker than the one before by this factor. After the fade time, 1/500 of the strength is left (e^-6.2).
        float factorPerSample = (float)Math.Exp(-6.2 / (fadeSeconds * Mixer.Rate));
        float amplitude = (float)strength;
        bool glides = note.TargetHertz != null || note.PitchCurve != null;
        double phaseStep = 2 * Math.PI * note.Hertz * ratio / Mixer.Rate;
        double phase = 0;
        for (int i = 0; i < samples.Length && amplitude > 1e-5f; i++)
        {
            // PERF: a gliding tone changes its pitch only every 16 samples.
            if (glides && i % 16 == 0) phaseStep = 2 * Math.PI * note.HertzAt(i / (double)Mixer.Rate) * ratio / Mixer.Rate;
            phase += phaseStep;
            samples[i] += amplitude * (float)Math.Sin(phase);
            amplitude *= factorPerSample;
        }
    }

    /// <summary>Adds the noise of the stroke itself. Most things have none.</summary>
    protected virtual void AddKnock(Note note, float[] samples) { }
}
