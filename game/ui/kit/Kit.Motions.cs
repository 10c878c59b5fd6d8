using System.Numerics;

namespace Wemble.Ui;

public static partial class Kit
{
    const double PopSeconds = .35, BreathSeconds = .8;

    /// <summary>It is unseen at first, and then grows out of nothing.</summary>
    public static Tween GrowIn(this Component part, double seconds, double after = 0)
    {
        part.Object.Scale = new(0, 0, 1);
        return part.Object.ScaleTo(1, seconds).After(after);
    }

    /// <summary>The same, the usual way.</summary>
    public static T PopsIn<T>(this T part, double after) where T : Component
    {
        part.GrowIn(PopSeconds, after).With(Ease.OutBack, overshoot: 2.6);
        return part;
    }

    public static T Breathes<T>(this T part, float swell = 1.06f) where T : Component
    {
        part.Object.Value(1, swell, BreathSeconds, size => part.Object.Scale = new Vector3((float)size, (float)size, 1)).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return part;
    }
}
