using System.Numerics;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The small motions that the dialogs at a level's end share.</summary>
static class Flourish
{
    const double PopSeconds = .35, BreathSeconds = .8;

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

    /// <summary>Light that turns slowly behind something, without taking any room.</summary>
    public static Component Rays(float size) => Kit.Rays(size).At(.5f, .5f);
}
