using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>One note that a <see cref="Voice"/> plays. Each voice uses only the properties that make sense for it.</summary>
sealed record Note(double Hertz, double Seconds)
{
    /// <summary>The pitch to which the note glides until its end. If null, it glides only if the voice always does so.</summary>
    public double? TargetHertz { get; init; }

    /// <summary>How many half-tones the pitch is above <see cref="Hertz"/> at each time. Replaces <see cref="TargetHertz"/>.</summary>
    public Curve? PitchCurve { get; init; }

    /// <summary>How strong the high overtones are, from 0 to 1.</summary>
    public double Brightness { get; init; } = .5;

    /// <summary>Seconds until the note has its full strength. If null, the voice decides.</summary>
    public double? AttackSeconds { get; init; }

    /// <summary>Only for noise: how narrow its range of tones is. With high values it whistles, with low ones it roars.</summary>
    public double Narrowness { get; init; } = 1;

    /// <summary>Only for the throat: how hoarse it is.</summary>
    public double Roughness { get; init; }

    /// <summary>Only for the throat: the vowels that it says, one after the other.</summary>
    public string Vowels { get; init; } = "a";

    /// <summary>Only for the throat: multiplies the frequencies of its vowels. Small animals have high ones.</summary>
    public double ThroatPitch { get; init; } = 1;

    /// <summary>The seed of the random numbers that make the sound a little uneven.</summary>
    public int Seed { get; init; }

    public int Frames => Math.Max(1, (int)(Seconds * Mixer.Rate));

    /// <param name="time">In seconds from the start of the note.</param>
    public double HertzAt(double time)
    {
        if (PitchCurve != null) return Hertz * Math.Pow(2, PitchCurve.At(time) / 12);
        if (TargetHertz == null) return Hertz;
        return Hertz * Math.Pow(TargetHertz.Value / Hertz, Math.Clamp(time / Seconds, 0, 1));
    }
}
