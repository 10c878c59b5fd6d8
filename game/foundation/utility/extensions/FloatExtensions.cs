namespace Tavrin.Base.Utility.Extensions;

public static class FloatExtensions
{
    /// <summary>0 at the low bound, 1 at the high one, nothing beyond.</summary>
    public static float Normalize(this float value, float low, float high) => value.RemapTo(low, high, 0, 1, inverted: false);

    public static float RemapTo(this float value, (float Low, float High) from, (float Low, float High) to, bool inverted) =>
        value.RemapTo(from.Low, from.High, to.Low, to.High, inverted);

    /// <summary>With the old bounds the wrong way round only the new bounds themselves come out.</summary>
    public static float RemapTo(this float value, float oldLow, float oldHigh, float newLow, float newHigh, bool inverted)
    {
        if (oldLow.IsApproximatelyEqualTo(oldHigh)) return newLow;
        float kept = value < oldLow ? oldLow : value > oldHigh ? oldHigh : value;
        float share = (kept - oldLow) / (oldHigh - oldLow);
        return inverted ? newHigh - (newHigh - newLow) * share : newLow + (newHigh - newLow) * share;
    }

    public static bool IsApproximatelyEqualTo(this float a, float b) =>
        Math.Abs(b - a) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), float.Epsilon * 8);

    /// <summary>From -1 to 1 into 0 to 1.</summary>
    public static float ConvertSignedNormalizedToPositiveNormalized(this float value) => (value + 1) / 2;

    public static float Absolute(this float value) => Math.Abs(value);

    public static float LerpTo(this float current, float target, float delta) =>
        current.IsApproximatelyEqualTo(target) ? target : current + (target - current) * Math.Clamp(delta, 0, 1);

    public static float MoveTowards(this float current, float target, float delta) =>
        delta >= Math.Abs(target - current) ? target : current + delta * (target - current).Sign();

    /// <summary>1 for 0 too.</summary>
    public static float Sign(this float value) => value >= 0 ? 1 : -1;
}
