namespace Tavrin.Base.Utility.Extensions;

public static class FloatExtensions
{
    /// <summary>
    /// Converts a value between two bounds to a number from 0 (at the low bound) to 1 (at the high bound). Other values are clamped.
    /// </summary>
    public static float Normalize(this float value, float low, float high) => value.RemapTo(low, high, 0, 1, inverted: false);

    public static float RemapTo(this float value, (float Low, float High) from, (float Low, float High) to, bool inverted) =>
        value.RemapTo(from.Low, from.High, to.Low, to.High, inverted);

    /// <summary>
    /// Moves a value from one range to the same relative place in another range. Values outside the old range are clamped.
    /// </summary>
    /// <param name="inverted">Whether the old low bound becomes the new high bound.</param>
    public static float RemapTo(this float value, float oldLow, float oldHigh, float newLow, float newHigh, bool inverted)
    {
        if (oldLow.IsApproximatelyEqualTo(oldHigh)) return newLow;
        float clamped = value;
        if (value < oldLow) clamped = oldLow;
        else if (value > oldHigh) clamped = oldHigh;
        float fraction = (clamped - oldLow) / (oldHigh - oldLow);
        return inverted ? newHigh - (newHigh - newLow) * fraction : newLow + (newHigh - newLow) * fraction;
    }

    /// <summary>Whether the numbers differ by less than a millionth of the greater one. Differences by rounding are smaller.</summary>
    public static bool IsApproximatelyEqualTo(this float a, float b) =>
        Math.Abs(b - a) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), float.Epsilon * 8);

    /// <summary>Converts a number from -1 to 1 to a number from 0 to 1.</summary>
    public static float ConvertSignedNormalizedToPositiveNormalized(this float value) => (value + 1) / 2;

    public static float Absolute(this float value) => Math.Abs(value);

    /// <summary>Moves a value towards the target by a fraction of the distance.</summary>
    /// <param name="delta">The fraction, from 0 to 1.</param>
    public static float LerpTo(this float current, float target, float delta) =>
        current.IsApproximatelyEqualTo(target) ? target : current + (target - current) * Math.Clamp(delta, 0, 1);

    /// <summary>Moves a value towards the target by at most <paramref name="delta"/>, but not beyond the target.</summary>
    public static float MoveTowards(this float current, float target, float delta) =>
        delta >= Math.Abs(target - current) ? target : current + delta * (target - current).Sign();

    /// <summary>Returns -1 for negative numbers and 1 for all others, including 0.</summary>
    public static float Sign(this float value) => value >= 0 ? 1 : -1;
}
