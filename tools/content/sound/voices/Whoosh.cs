namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// The air when something flies past. It becomes louder until the thing is nearest, shortly after the middle of the note, and then quieter.
/// </summary>
sealed class Whoosh : Noise
{
    /// <summary>If the note has a target pitch, it is reached when the thing is nearest, and then left again.</summary>
    protected override double HertzAt(Note note, double progress)
    {
        if (note.PitchCurve != null || note.TargetHertz == null) return base.HertzAt(note, progress);
        return note.Hertz * Math.Pow(note.TargetHertz.Value / note.Hertz, Nearness(progress));
    }

    protected override float StrengthAt(double progress)
    {
        float nearness = (float)Nearness(progress);
        return nearness * nearness;
    }

    /// <summary>How near the flying thing is: rises from 0 to 1, and falls back to 0.</summary>
    /// <param name="progress">From 0, the start of the note, to 1, its end.</param>
    static double Nearness(double progress)
    {
        const double Nearest = .56;  // when the thing is nearest
        double linear = progress < Nearest ? progress / Nearest : (1 - progress) / (1 - Nearest);
        return Math.Sin(Math.PI / 2 * linear);
    }
}
