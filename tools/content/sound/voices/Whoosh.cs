namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// The air when something flies past. It becomes louder and higher until shortly after the middle of the note, then quieter and lower.
/// </summary>
sealed class Whoosh : Noise
{
    const double PeakPosition = .56;

    protected override double HertzAt(Note note, double part)
    {
        if (note.PitchCurve != null || note.TargetHertz == null) return base.HertzAt(note, part);
        return note.Hertz * Math.Pow(note.TargetHertz.Value / note.Hertz, Nearness(part));
    }

    protected override float StrengthAt(double part)
    {
        float nearness = (float)Nearness(part);
        return nearness * nearness;
    }

    /// <summary>Rises from 0 to 1 at the peak and falls back to 0.</summary>
    static double Nearness(double part)
    {
        double linear = part < PeakPosition ? part / PeakPosition : (1 - part) / (1 - PeakPosition);
        return Math.Sin(Math.PI / 2 * linear);
    }
}
