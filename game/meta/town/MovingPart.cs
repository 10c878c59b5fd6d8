using System.Collections.Immutable;
using System.Numerics;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Smoke, water, wings: a piece of a picture that moves by itself, about the point it hangs or stands on.</summary>
sealed class MovingPart(string kind, float phase) : Component
{
    /// <summary>In the order in which they lie over each other.</summary>
    public static readonly ImmutableArray<string> Kinds = ["ripples", "fish-1", "fish-2", "fish-3", "water", "smoke", "steam", "wing-left", "wing-right", "swing", "flag"];

    Seen seen = null!;
    Vector3 rest;

    protected override void Created()
    {
        seen = Object.Find<Seen>()!;
        rest = Object.Position;
    }

    protected override void LateFrame()
    {
        switch (kind)
        {
            case "smoke" or "steam":
                Object.Scale = new(1 + Wave(5.1) * .06f, 1.04f + Wave(3.4) * .07f, 1);
                Object.Angle = Wave(4.3) * 3;
                seen.Alpha = .82f + Wave(2.9) * .18f;
                break;
            case "water":
                Object.Scale = new(1 + Wave(.9) * .012f, 1 + Wave(.7) * .03f, 1);
                break;
            case "ripples":
                Object.Scale = new Vector3(new Vector2(1 + Wave(2.6) * .035f), 1);
                seen.Alpha = .8f + Wave(2.6) * .2f;
                break;
            case "wing-left" or "wing-right":
                Object.Scale = new(.62f + Wave(.22) * .38f, 1, 1);
                break;
            case "swing" or "flag":
                Object.Angle = Wave(3.2) * 4;
                break;
            default:  // a fish
                Object.Position = rest + new Vector3(Wave(6.3) * .07f, Wave(3.7) * .02f, 0);
                break;
        }
    }

    /// <summary>Up to 1 and down to -1 in so many seconds.</summary>
    float Wave(double seconds) => (float)Math.Sin((Clock.Time / seconds + phase) * Math.Tau);
}
