namespace Tavrin.Base.Utility.Extensions;

public static class IntExtensions
{
    public static bool IsBetween(this int x, int min, int max) => min <= x && x <= max;

    /// <summary>Returns the number, or the nearest bound if it is outside the bounds.</summary>
    public static int Clamped(this int x, int min, int max)
    {
        if (x < min) return min;
        return x > max ? max : x;
    }

    /// <summary>Changes the variable itself, unlike <see cref="Clamped"/>.</summary>
    public static void Clamp(this ref int x, int min, int max) => x = x.Clamped(min, max);
}
