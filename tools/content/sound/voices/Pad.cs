using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A soft, long tone for the background: three sawtooth waves of slightly different pitch, without their high overtones.</summary>
sealed class Pad : Voice
{
    public override bool IsSustained => true;
    public override bool CanGlide => false;
    public override double ReleaseSeconds => .6;

    protected override void Synthesize(Note note, float[] samples)
    {
        // Three waves, slightly out of tune with each other. Each starts at another point.
        foreach (var (cents, startPhase) in (ReadOnlySpan<(double, double)>)[(-6, .2), (0, .5), (7, .85)])
            AddSawtooth(note.Hertz * Math.Pow(2, cents / 1200), samples, startPhase);
        var filter = new ToneFilter();
        filter.SetFrequency(note.Hertz * (1.5 + 12 * note.Brightness), sharpness: .6);
        foreach (ref float sample in samples.AsSpan()) sample = filter.LowPass(sample);
        double attackSeconds = note.AttackSeconds ?? Math.Min(.3, note.Seconds * .3);
        double releaseSeconds = Math.Min(ReleaseSeconds, note.Seconds * .4);
        Fade(samples, attackSeconds, releaseSeconds);
    }

    /// <summary>
    /// Adds a wave that rises from -1 to 1 again and again, and jumps back each time. The jump is rounded a little, because a sharp one
    /// would add false tones.
    /// </summary>
    /// <param name="startPhase">The point of the wave at which it starts, from 0 to 1.</param>
    static void AddSawtooth(double hertz, float[] samples, double startPhase)
    {
        double phaseStep = hertz / Mixer.Rate;
        double phase = startPhase;
        for (int i = 0; i < samples.Length; i++)
        {
            phase += phaseStep;
            if (phase >= 1) phase -= 1;
            samples[i] += (float)(2 * phase - 1 - JumpCorrection(phase, phaseStep));
        }
    }

    /// <summary>What must be taken off the wave near its jump to round it. 0 everywhere else.</summary>
    static double JumpCorrection(double phase, double phaseStep)
    {
        if (phase < phaseStep) return 2 * phase / phaseStep - phase * phase / (phaseStep * phaseStep) - 1;  // just after the jump
        if (phase <= 1 - phaseStep) return 0;
        double t = (phase - 1) / phaseStep;  // just before the jump: from -1 to 0
        return t * t + 2 * t + 1;
    }
}
