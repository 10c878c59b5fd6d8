namespace Wemble.ContentBuilder.Sound;

/// <summary>Air that is pushed aside: it comes, is loudest a little after the middle, and goes, in pitch as in strength.</summary>
sealed class Whoosh : Noise
{
    const double HighestAt = .56;

    protected override double HertzAt(Note note, double part) =>
        note.Bend != null || note.To == null ? base.HertzAt(note, part) : note.Hertz * Math.Pow(note.To.Value / note.Hertz, There(part));

    protected override float Strength(double part)
    {
        float there = (float)There(part);
        return there * there;
    }

    static double There(double part) => Math.Sin(Math.PI / 2 * (part < HighestAt ? part / HighestAt : (1 - part) / (1 - HighestAt)));
}
