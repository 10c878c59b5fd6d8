namespace Wemble.Host;

/// <summary>How a movement speeds up and slows down. <see cref="Eases.Apply"/> relies on the order.</summary>
public enum Ease
{
    Default, Linear,
    InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
    Flash, InFlash, OutFlash, InOutFlash,
}

public static class Eases
{
    /// <summary>Converts the time that has passed to the progress of a movement. Both go from 0 to 1.</summary>
    /// <param name="overshoot">How far the Back eases go beyond their target.</param>
    public static double Apply(this Ease ease, double t, double overshoot = 1.70158)
    {
        switch (ease)
        {
            case Ease.Default: return 1 - Math.Pow(1 - t, 2);  // the same as OutQuad
            case Ease.Linear: return t;
            case >= Ease.Flash: return Flash(ease, t);
        }

        // The other eases stand in groups of three: In, Out and InOut. Out is In backwards.
        const double inOutFactor = 1.525;  // makes InOutBack overshoot as far as InBack
        int index = (int)ease - (int)Ease.InSine;
        int family = index / 3;
        return (index % 3) switch
        {
            0 => In(family, t, overshoot),
            1 => 1 - In(family, 1 - t, overshoot),
            _ when t < .5 => In(family, 2 * t, overshoot * inOutFactor) / 2,  // the first half of InOut is In
            _ => 1 - In(family, 2 - 2 * t, overshoot * inOutFactor) / 2,  // the second half is Out
        };
    }

    static double In(int family, double t, double overshoot) => family switch
    {
        0 => 1 - Math.Cos(t * Math.PI / 2),  // Sine
        1 => t * t,  // Quad
        2 => t * t * t,  // Cubic
        3 => t * t * t * t,  // Quart
        4 => t * t * t * t * t,  // Quint
        5 => t <= 0 ? 0 : Math.Pow(2, 10 * (t - 1)),  // Expo
        6 => 1 - Math.Sqrt(Math.Max(0, 1 - t * t)),  // Circ
        7 when t is <= 0 or >= 1 => Math.Clamp(t, 0, 1),  // Elastic
        7 => -Math.Pow(2, 10 * (t - 1)) * Math.Sin((t - 1.075) * 2 * Math.PI / .3),
        8 => t * t * ((overshoot + 1) * t - overshoot),  // Back
        _ => 1 - OutBounce(1 - t),
    };

    /// <summary>Reaches the target four times, and returns a little between them. Each part is a piece of the same parabola.</summary>
    static double OutBounce(double t)
    {
        return t switch
        {
            < 1 / 2.75 => Parabola(t),
            < 2 / 2.75 => Parabola(t - 1.5 / 2.75) + .75,
            < 2.5 / 2.75 => Parabola(t - 2.25 / 2.75) + .9375,
            _ => Parabola(t - 2.625 / 2.75) + .984375,
        };

        static double Parabola(double x) => 7.5625 * x * x;
    }

    /// <summary>Goes to the target and back twice. InFlash becomes stronger, OutFlash weaker.</summary>
    static double Flash(Ease ease, double t)
    {
        if (t >= 1) return 0;
        double wave = 1 - Math.Abs(t * 4 % 2 - 1);
        return ease switch { Ease.InFlash => wave * t, Ease.OutFlash => wave * (1 - t), _ => wave };
    }
}
