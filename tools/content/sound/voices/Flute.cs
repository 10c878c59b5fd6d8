using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A reed flute, or somebody who whistles when it is dull: a tone, two overtones, breath, and a late vibrato.</summary>
sealed class Flute : Voice
{
    const double VibratoHertz = 5, VibratoAfter = .3;

    public override bool IsHeld => true;
    public override double Release => .12;

    protected override void Make(Note note, float[] sound)
    {
        var chance = new Chance(note.Seed);
        var breath = new ToneFilter();
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)Mixer.Rate, hertz = note.HertzAt(time);
            double swing = Math.Clamp((time - VibratoAfter) / .4, 0, 1) * Math.Sin(2 * Math.PI * VibratoHertz * time);
            phase += hertz * (1 + .006 * swing) / Mixer.Rate;
            if (i % 64 == 0) breath.SetFrequency(hertz * 2.1, 1.2);
            double round = 2 * Math.PI * phase, chiff = .05 + .16 * Math.Exp(-time / .03);
            sound[i] = (float)((1 + .08 * swing) * (Math.Sin(round) + note.Bright * (.75 * Math.Sin(2 * round) + .5 * Math.Sin(3 * round)))
                + chiff * breath.BandPass(chance.Next()));
        }
        Shape(sound, note.Attack ?? Math.Min(.05, note.Seconds * .3), Math.Min(Release, note.Seconds * .35));
    }
}
