using System.Numerics;

namespace Wemble.Ui;

public static partial class Kit
{
    const double PopSeconds = .35, BreathSeconds = .8;

    /// <summary>It is unseen at first, and then grows out of nothing.</summary>
    public static Tween GrowIn(this Component part, double seconds)
    {
        part.Object.Scale = new(0, 0, 1);
        return part.Object.ScaleTo(1, seconds);
    }

    static Tween PopIn(Component part) => part.GrowIn(PopSeconds).With(Ease.OutBack, overshoot: 2.6);

    /// <summary>The same, the usual way.</summary>
    public static T PopsIn<T>(this T part, double after) where T : Component
    {
        PopIn(part).After(after);
        return part;
    }

    /// <summary>One after another, in their order.</summary>
    /// <param name="comeIn">Brings in one of them: from an offset to what it is now.</param>
    /// <param name="first">Seconds until the first one starts.</param>
    /// <param name="apart">From each start to the next.</param>
    public static T[] InTurn<T>(this IEnumerable<T> group, Func<T, Tween> comeIn, double first = .1, double apart = .1)
    {
        T[] all = [.. group];
        for (int i = 0; i < all.Length; i++) comeIn(all[i]).After(first + apart * i);
        return all;
    }

    public static T[] PopInTurn<T>(this IEnumerable<T> group, double first = .1, double apart = .1) where T : Component => group.InTurn(PopIn, first, apart);

    public static T Breathes<T>(this T part, float swell = 1.06f) where T : Component
    {
        part.Object.Value(1, swell, BreathSeconds, size => part.Object.Scale = new Vector3((float)size, (float)size, 1)).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return part;
    }
}
