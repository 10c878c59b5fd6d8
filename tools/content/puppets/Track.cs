namespace Wemble.ContentBuilder;

/// <summary>How an animation changes one <see cref="Channel"/> of one bone over time.</summary>
abstract class Track
{
    /// <param name="time">In seconds from the start of the animation.</param>
    public abstract double At(double time);
}

/// <summary>A track whose values are written in the animation itself.</summary>
sealed class CurveTrack(Curve curve) : Track
{
    public override double At(double time) => curve.At(time);
}

/// <summary>A track that belongs to a ready motion. The animation decides when, how long and how strongly the motion is played.</summary>
sealed class MotionTrack(Curve curve, Channel channel, MotionUse use) : Track
{
    public override double At(double time)
    {
        double neutral = channel.NeutralValue();
        double change = curve.At(use.MotionTimeAt(time)) - neutral;
        return neutral + change * use.StrengthAt(time);
    }
}

/// <summary>A track that chooses looks, by their numbers. Each look is shown until the time of the next one.</summary>
sealed class LookTrack(List<(double Time, int Look)> keys) : Track
{
    /// <returns>The number of the look that the bone has at this time. Each look is another picture of the bone.</returns>
    public override double At(double time)
    {
        int look = 0;
        foreach (var key in keys)
        {
            if (key.Time <= time + 1e-6) look = key.Look;  // times may have rounding errors
        }
        return look;
    }
}

/// <summary>A track that covers the bone with a colour. The strength, from 0 to 255, says how much of the picture is hidden.</summary>
sealed class TintTrack(Curve red, Curve green, Curve blue, Curve strength) : Track
{
    /// <summary>Returns only the strength, because a colour has more than one number: see <see cref="ColourAt"/>.</summary>
    public override double At(double time) => strength.At(time);

    public (double Red, double Green, double Blue, double Strength) ColourAt(double time) =>
        (red.At(time), green.At(time), blue.At(time), strength.At(time));
}
