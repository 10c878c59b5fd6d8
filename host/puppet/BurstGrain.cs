namespace Wemble.Host;

/// <summary>From a least to a most: one value is drawn for each grain.</summary>
readonly record struct GrainRange(float Least, float Most)
{
    public float At(float chance) => Least + (Most - Least) * chance;
}

/// <summary>One kind of grain in a burst. Pixels, seconds and degrees; 0 degrees are up, 90 to the right.</summary>
sealed class BurstGrain
{
    public required string Picture { get; init; }
    public required int Count { get; init; }
    public required bool Glows { get; init; }
    public required GrainRange Life { get; init; }
    public required GrainRange Speed { get; init; }
    public required GrainRange From { get; init; }
    public required GrainRange Spin { get; init; }
    public required GrainRange Flips { get; init; }
    public required GrainRange Sways { get; init; }
    public required GrainRange Scale { get; init; }
    public required float Toward { get; init; }
    public required float Spread { get; init; }

    /// <summary>The births are spread over this time.</summary>
    public required float Over { get; init; }
    public required float Fall { get; init; }
    public required float Drag { get; init; }

    /// <summary>Over a life, in even steps.</summary>
    public required float[] Size { get; init; }
    public required float[] Alpha { get; init; }

    /// <summary>Each grain takes one, multiplied with its picture.</summary>
    public required uint[] Tints { get; init; }

    public float Length => Over + Life.Most;

    public static float On(float[] curve, float part)
    {
        float at = Math.Clamp(part, 0, 1) * (curve.Length - 1);
        int i = Math.Min((int)at, curve.Length - 2);
        return curve.Length == 1 ? curve[0] : curve[i] + (curve[i + 1] - curve[i]) * (at - i);
    }
}
