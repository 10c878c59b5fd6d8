using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>One stroke, breath or burst, as a voice gets to play it.</summary>
sealed record Note(double Hertz, double Seconds)
{
    /// <summary>Where the pitch glides; null: the voice's own way.</summary>
    public double? To { get; init; }

    /// <summary>Half-steps over time.</summary>
    public Curve? Bend { get; init; }
    public double Bright { get; init; } = .5;

    /// <summary>Seconds until it is fully there; null: the voice's own way.</summary>
    public double? Attack { get; init; }

    /// <summary>Above 1 a noise whistles, below it roars.</summary>
    public double Narrow { get; init; } = 1;
    public double Rough { get; init; }
    public string Says { get; init; } = "a";
    public double Size { get; init; } = 1;
    public int Seed { get; init; }

    public int Frames => Math.Max(1, (int)(Seconds * Mixer.Rate));

    public double HertzAt(double time)
    {
        if (Bend != null) return Hertz * Math.Pow(2, Bend.At(time) / 12);
        return To is { } goal ? Hertz * Math.Pow(goal / Hertz, Math.Clamp(time / Seconds, 0, 1)) : Hertz;
    }
}
