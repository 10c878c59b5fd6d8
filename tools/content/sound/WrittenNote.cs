namespace Wemble.ContentBuilder.Sound;

/// <summary>A note or chord as it is written for a musician of a tune. Times are counted in steps of the tune.</summary>
/// <param name="Pitches">In Hertz, before the musician's octave is added. For a drum: 1 is a deep stroke, 2 the rim, 3 a snap.</param>
sealed record WrittenNote(double Start, double Length, double[] Pitches)
{
    /// <summary>The pitch of a very short note that is played just before this one.</summary>
    public double? GraceNote { get; init; }

    /// <summary>Whether the note is repeated very quickly.</summary>
    public bool IsTremolo { get; init; }

    /// <summary>1 is loud, 0 normal, -1 soft.</summary>
    public int Force { get; init; }

    /// <summary>The gain of the section to which the note belongs, in decibels.</summary>
    public double Gain { get; init; }
}
