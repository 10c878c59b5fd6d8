using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Something hard that rings in a few tones of its own; the high ones die first.</summary>
abstract class Partials : Voice
{
    /// <summary>Frequencies as multiples of the note.</summary>
    protected abstract ReadOnlySpan<double> Tones { get; }

    /// <summary>How fast the higher tones die: 0 all alike.</summary>
    protected abstract double Haste { get; }

    protected override void Make(Note note, float[] sound)
    {
        double strength = 1;
        foreach (double tone in Tones)
        {
            if (note.Hertz * tone < Mixer.Rate * .4) Ring(note, sound, tone, strength);
            strength *= .25 + .75 * note.Bright;
        }
        Strike(note, sound);
        Shape(sound, note.Attack ?? .0008, release: Math.Min(.02, note.Seconds * .3));
    }

    void Ring(Note note, float[] sound, double tone, double strength)
    {
        double seconds = note.Seconds / (1 + Haste * (tone - 1));
        float dying = (float)Math.Exp(-6.2 / (seconds * Mixer.Rate)), size = (float)strength;
        bool isSteady = note is { To: null, Bend: null };
        double step = 2 * Math.PI * note.Hertz * tone / Mixer.Rate, phase = 0;
        for (int i = 0; i < sound.Length && size > 1e-5f; i++)
        {
            if (!isSteady && i % 16 == 0) step = 2 * Math.PI * note.HertzAt(i / (double)Mixer.Rate) * tone / Mixer.Rate;
            phase += step;
            sound[i] += size * (float)Math.Sin(phase);
            size *= dying;
        }
    }

    protected virtual void Strike(Note note, float[] sound) { }
}
