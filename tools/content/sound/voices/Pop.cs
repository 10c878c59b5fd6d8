using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>A drop, a bubble, a cork: one round tone that climbs an octave while it dies.</summary>
sealed class Pop : Voice
{
    protected override void Make(Note note, float[] sound)
    {
        var way = note is { To: null, Bend: null } ? note with { To = note.Hertz * 2 } : note;
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / (double)Mixer.Rate;
            phase += way.HertzAt(time) / Mixer.Rate;
            double round = 2 * Math.PI * phase, dying = Math.Exp(-4.6 * time / note.Seconds);
            sound[i] = (float)(dying * (Math.Sin(round) + note.Bright * dying * (.45 * Math.Sin(2 * round) + .2 * Math.Sin(3 * round))));
        }
        Shape(sound, note.Attack ?? .0015, release: note.Seconds * .2);
    }
}
