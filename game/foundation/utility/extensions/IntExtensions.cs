namespace Tavrin.Base.Utility.Extensions;

public static class IntExtensions
{
    public static bool IsBetween(this int x, int min, int max) => min <= x && x <= max;
    public static int Clamped(this int x, int min, int max) => x < min ? min : x > max ? max : x;
    public static void Clamp(this ref int x, int min, int max) => x = x.Clamped(min, max);
}
