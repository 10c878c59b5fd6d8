using System.Numerics;

namespace Wemble.Ui;

public static partial class Kit
{
    const double PopSeconds = .35, BreathSeconds = .8;

    /// <summary>Shrinks the part to nothing now, and lets it grow to its full size.</summary>
    public static Tween GrowIn(this Component part, double seconds)
    {
        part.Object.Scale = new(0, 0, 1);
        return part.Object.ScaleTo(1, seconds);
    }

    static Tween PopTween(Component part) => part.GrowIn(PopSeconds).With(Ease.OutBack, overshoot: 2.6);

    /// <summary>Lets the part pop up: it grows out of nothing and swings a little beyond its size.</summary>
    /// <param name="after">The delay in seconds.</param>
    public static T PopsIn<T>(this T part, double after) where T : Component
    {
        PopTween(part).After(after);
        return part;
    }

    /// <summary>Starts an animation for each item of a group, one after another.</summary>
    /// <param name="animate">Makes the animation of one item.</param>
    /// <param name="first">The seconds until the first animation starts.</param>
    /// <param name="apart">The seconds from each start to the next.</param>
    public static T[] InTurn<T>(this IEnumerable<T> group, Func<T, Tween> animate, double first = .1, double apart = .1)
    {
        T[] all = [.. group];
        for (int i = 0; i < all.Length; i++) animate(all[i]).After(first + apart * i);
        return all;
    }

    /// <summary>Lets the parts of a group pop up one after another.</summary>
    public static T[] PopInTurn<T>(this IEnumerable<T> group, double first = .1, double apart = .1) where T : Component =>
        group.InTurn(PopTween, first, apart);

    /// <summary>Lets the part grow and shrink a little, without end, to draw attention.</summary>
    public static T Breathes<T>(this T part, float largestScale = 1.06f) where T : Component
    {
        part.Object.Animate(1, largestScale, BreathSeconds, scale => part.Object.Scale = new Vector3((float)scale, (float)scale, 1))
            .With(Ease.InOutSine).Loop(-1, yoyo: true);
        return part;
    }
}
