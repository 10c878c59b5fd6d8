namespace Wemble.ContentBuilder.Sound;

/// <summary>What a player does at one moment of the score. Times are counted in steps.</summary>
/// <param name="Pitches">Hertz, before the player's octave; for a drum 1 deep, 2 rim, 3 snap.</param>
sealed record Stroke(double At, double Steps, double[] Pitches)
{
    /// <summary>A short note that leads into this one.</summary>
    public double? Grace { get; init; }
    public bool IsTremolo { get; init; }

    /// <summary>1 loud, -1 soft.</summary>
    public int Force { get; init; }

    /// <summary>Decibels of its section.</summary>
    public double Gain { get; init; }
}
