using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A goblet drum. Low notes are the stroke in the middle of the skin, which sinks a little; higher ones hit its rim.</summary>
sealed class Drum : Voice
{
    const double DeepBelow = 150;

    protected override void Make(Note note, float[] sound)
    {
        if (note.Hertz < DeepBelow) Deep(note, sound);
        else Rim(note, sound);
        Slap(note, sound);
        Shape(sound, note.Attack ?? .0007, release: note.Seconds * .25);
    }

    static void Deep(Note note, float[] sound)
    {
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)Mixer.Rate;
            phase += note.Hertz * (1 + .8 * Math.Exp(-time / .02)) / Mixer.Rate;
            // The second tone is for small speakers, which do not know the first.
            sound[i] = (float)(Math.Exp(-5.5 * time / note.Seconds) * Math.Sin(2 * Math.PI * phase)
                + .4 * Math.Exp(-12 * time / note.Seconds) * Math.Sin(2 * Math.PI * 2.3 * phase));
        }
    }

    static void Rim(Note note, float[] sound)
    {
        ReadOnlySpan<double> tones = [1, 1.59, 2.14, 2.65];
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)Mixer.Rate, strength = 1;
            foreach (double tone in tones)
            {
                sound[i] += (float)(strength * Math.Exp(-6 * tone * time / note.Seconds) * Math.Sin(2 * Math.PI * note.Hertz * tone * time));
                strength *= .35 + .5 * note.Bright;
            }
        }
    }

    /// <summary>Fingers on the skin.</summary>
    static void Slap(Note note, float[] sound)
    {
        var chance = new Chance(note.Seed);
        var skin = new ToneFilter();
        skin.SetFrequency(note.Hertz < DeepBelow ? 900 : 2400, .8);
        float size = (float)(.5 * note.Bright + .08);
        for (int i = 0; i < Math.Min(sound.Length, Mixer.Rate / 40); i++)
            sound[i] += skin.BandPass(chance.Next()) * size * 2 * MathF.Exp(-i / 220f);
    }
}
