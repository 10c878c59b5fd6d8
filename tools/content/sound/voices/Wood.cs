using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

sealed class Wood : Partials
{
    const double ClickSeconds = .012;

    protected override ReadOnlySpan<double> Tones => [1, 2.42, 4.1, 6.7];
    protected override double Haste => .6;

    /// <summary>The knock itself, before the wood answers.</summary>
    protected override void Strike(Note note, float[] sound)
    {
        var chance = new Chance(note.Seed);
        var dull = new ToneFilter();
        dull.SetFrequency(Math.Min(9000, note.Hertz * (2 + 6 * note.Bright)), .7);
        int frames = Math.Min(sound.Length, (int)(ClickSeconds * Mixer.Rate));
        for (int i = 0; i < frames; i++)
        {
            float left = 1 - i / (float)frames;
            sound[i] += dull.LowPass(chance.Next()) * left * left * (float)(.5 + note.Bright);
        }
    }
}
