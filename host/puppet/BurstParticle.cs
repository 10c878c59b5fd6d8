namespace Wemble.Host;

/// <summary>From a least to a most: one value is drawn for each grain.</summary>
readonly record struct ParticleRange(float Min, float Max)
{
    public float ValueFor(float chance) => Min + (Max - Min) * chance;
}

/// <summary>One kind of grain in a burst. Pixels, seconds and degrees; 0 degrees are up, 90 to the right.</summary>
sealed class BurstParticle
{
    public required string Picture { get; init; }
    public required int Count { get; init; }
    public required bool Glows { get; init; }
    public required ParticleRange Life { get; init; }
    public required ParticleRange Speed { get; init; }
    public required ParticleRange StartDistance { get; init; }
    public required ParticleRange Spin { get; init; }
    public required ParticleRange Flips { get; init; }
    public required ParticleRange SwayWidth { get; init; }
    public required ParticleRange Scale { get; init; }
    public required float Direction { get; init; }
    public required float Spread { get; init; }

    /// <summary>The births are spread over this time.</summary>
    public required float BirthSeconds { get; init; }
    public required float Gravity { get; init; }
    public required float Drag { get; init; }

    /// <summary>Over a life, in even steps.</summary>
    public required float[] Size { get; init; }
    public required float[] Alpha { get; init; }

    /// <summary>Each grain takes one, multiplied with its picture.</summary>
    public required uint[] Tints { get; init; }

    public float Length => BirthSeconds + Life.Max;

    public static float ValueOnCurve(float[] curve, float part)
    {
        float at = Math.Clamp(part, 0, 1) * (curve.Length - 1);
        int i = Math.Min((int)at, curve.Length - 2);
        return curve.Length == 1 ? curve[0] : curve[i] + (curve[i + 1] - curve[i]) * (at - i);
    }
}
