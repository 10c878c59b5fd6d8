namespace Tavrin.Base.Utility.Statics;

public static class RandomnessUtilities
{
    /// <summary>Returns a random number near a value.</summary>
    /// <param name="fraction">The greatest difference, as a fraction of the value: 0.1 allows 10 % more or less.</param>
    public static float AddRandomness(float value, float fraction) =>
        value + value * fraction * (Run.Current.GameRandom.NextSingle() * 2 - 1);
}
