namespace Wemble.Host;

/// <summary>A range from which one value is chosen for each particle.</summary>
readonly record struct ParticleRange(float Min, float Max)
{
    /// <param name="random">From 0 to 1.</param>
    public float ValueFor(float random) => Min + (Max - Min) * random;
}

/// <summary>
/// One kind of particle in a burst. Lengths are in pixels, times in seconds and angles in degrees, where 0 points up and 90 to the right.
/// </summary>
sealed class ParticleKind
{
    public required string Picture { get; init; }

    /// <summary>How many particles of this kind a burst has.</summary>
    public required int Count { get; init; }

    /// <summary>Whether it brightens what lies behind it, instead of covering it.</summary>
    public required bool Glows { get; init; }

    /// <summary>How long it is visible.</summary>
    public required ParticleRange Life { get; init; }
    public required ParticleRange Speed { get; init; }

    /// <summary>How far from the burst's middle it appears.</summary>
    public required ParticleRange StartDistance { get; init; }

    /// <summary>Degrees that it turns in a second.</summary>
    public required ParticleRange Spin { get; init; }

    /// <summary>How often it turns over during its life, like a falling leaf.</summary>
    public required ParticleRange Flips { get; init; }

    /// <summary>How far it swings to both sides.</summary>
    public required ParticleRange SwayWidth { get; init; }

    /// <summary>Its picture is scaled by this and by the <see cref="SizeCurve"/>.</summary>
    public required ParticleRange Scale { get; init; }

    /// <summary>The middle of the directions in which the particles fly.</summary>
    public required float Direction { get; init; }

    /// <summary>The angle over which the directions are spread.</summary>
    public required float Spread { get; init; }

    /// <summary>The particles appear one after the other during this time.</summary>
    public required float BirthSeconds { get; init; }
    public required float Gravity { get; init; }

    /// <summary>How strongly the air slows it down.</summary>
    public required float Drag { get; init; }

    /// <summary>How its size changes during its life, as values at equal intervals.</summary>
    public required float[] SizeCurve { get; init; }
    public required float[] AlphaCurve { get; init; }

    /// <summary>Each particle gets one of these colours. Its picture is multiplied with it.</summary>
    public required uint[] Tints { get; init; }

    /// <summary>Seconds until the last one has disappeared.</summary>
    public float Length => BirthSeconds + Life.Max;

    /// <summary>Returns the value of a curve such as <see cref="SizeCurve"/>.</summary>
    /// <param name="share">The share of the particle's life that has passed.</param>
    public static float ValueOnCurve(float[] curve, float share)
    {
        if (curve.Length == 1) return curve[0];
        float position = Math.Clamp(share, 0, 1) * (curve.Length - 1);
        int i = Math.Min((int)position, curve.Length - 2);
        return curve[i] + (curve[i + 1] - curve[i]) * (position - i);
    }
}
