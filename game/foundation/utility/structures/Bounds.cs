namespace Tavrin.Base.Utility.DataStructures;

/// <summary>A range for random whole numbers. The upper bound itself is never drawn.</summary>
public record struct IntBound(int min, int max)
{
    /// <summary>Draws a new random number at every call.</summary>
    public readonly int RandomAmount => Run.Current.GameRandom.Next(min, max);
}

/// <summary>A range for random numbers.</summary>
public record struct FloatBound(float min, float max)
{
    /// <summary>Draws a new random number at every call.</summary>
    public readonly float RandomAmount => min + (max - min) * Run.Current.GameRandom.NextSingle();
}
