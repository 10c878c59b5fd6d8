namespace Tavrin.Base.Utility.DataStructures;

/// <summary>A range to draw from; the upper end is never drawn.</summary>
public record struct IntBound(int min, int max)
{
    public readonly int RandomAmount => Run.Current.GameRandom.Next(min, max);
}

/// <summary>A range to draw from.</summary>
public record struct FloatBound(float min, float max)
{
    public readonly float RandomAmount => min + (max - min) * Run.Current.GameRandom.NextSingle();
}
