using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A drop, a bubble or a cork: a soft tone that quickly fades out and usually rises by an octave.</summary>
sealed class Pop : Voice
{
    protected override void Synthesize(Note note, float[] samples)
    {
        // A pop rises by an octave, unless the note says how its pitch changes.
        bool hasOwnGlide = note.TargetHertz != null || note.PitchCurve != null;
        if (!hasOwnGlide) note = note with { TargetHertz = note.Hertz * 2 };
        double phase = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            double time = i / (double)Mixer.Rate;
            phase += note.HertzAt(time) / Mixer.Rate;
            double angle = 2 * Math.PI * phase;
            double decay = Math.Exp(-4.6 * time / note.Seconds);  // 1 at the start of the note, .01 at its end
            double overtones = .45 * Math.Sin(2 * angle) + .2 * Math.Sin(3 * angle);
            double overtoneStrength = note.Brightness * decay;  // overtones fade faster than the tone itself
            samples[i] = (float)(decay * (Math.Sin(angle) + overtoneStrength * overtones));
        }
        Fade(samples, note.AttackSeconds ?? .0015, note.Seconds * .2);
    }
}
