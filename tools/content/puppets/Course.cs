namespace Wemble.ContentBuilder;

/// <summary>What one channel of one bone does over the time of an animation.</summary>
abstract class Course
{
    public abstract double At(double time);
}

sealed class CurveCourse(Curve curve) : Course
{
    public override double At(double time) => curve.At(time);
}

/// <summary>A ready motion, stretched, repeated and laid where the animation wants it.</summary>
sealed class MotionCourse(Curve curve, Channel channel, MotionUse use) : Course
{
    public override double At(double time)
    {
        double rest = channel.Rest();
        return rest + (curve.At(use.Moment(time)) - rest) * use.Weight(time);
    }
}

/// <summary>Pictures change at once: the last key that was reached counts.</summary>
sealed class ShowCourse(List<(double Time, int Look)> keys) : Course
{
    public override double At(double time)
    {
        int look = 0;
        foreach (var key in keys)
            if (key.Time <= time + 1e-6) look = key.Look;
        return look;
    }
}

/// <summary>A colour that covers the part; its last two digits say how strongly.</summary>
sealed class TintCourse(Curve red, Curve green, Curve blue, Curve strength) : Course
{
    public override double At(double time) => strength.At(time);
    public (double Red, double Green, double Blue, double Strength) ColourAt(double time) => (red.At(time), green.At(time), blue.At(time), strength.At(time));
}
