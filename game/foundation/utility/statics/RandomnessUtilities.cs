namespace Tavrin.Base.Utility.Statics;

public static class RandomnessUtilities
{
    /// <param name="fraction">How far from the value, as a share of it.</param>
    public static float AddRandomness(float value, float fraction) => value + value * fraction * (Run.Current.GameRandom.NextSingle() * 2 - 1);
}
