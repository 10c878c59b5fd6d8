namespace Wemble.ContentBuilder.Sound;

/// <summary>A band of noise that dies away: earth, leaves, sparks, clothes.</summary>
class Noise : Voice
{
    protected override void Make(Note note, float[] sound)
    {
        var chance = new Chance(note.Seed);
        ToneFilter first = new(), second = new();
        for (int i = 0; i < sound.Length; i++)
        {
            double part = i / (double)sound.Length;
            if (i % 32 == 0)
            {
                double hertz = HertzAt(note, part);
                first.SetFrequency(hertz, .9 * note.Narrow);
                second.SetFrequency(hertz, .6 * note.Narrow);
            }
            sound[i] = second.BandPass(first.BandPass(chance.Next())) * Strength(part);
        }
        Shape(sound, note.Attack ?? .0008, release: note.Seconds * .15);
    }

    protected virtual double HertzAt(Note note, double part) => note.HertzAt(part * note.Seconds);

    protected virtual float Strength(double part) => (float)Math.Exp(-4 * part);
}
