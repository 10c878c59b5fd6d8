/*
 * Stretches a strip of light from where the rocket started to where it is now. Begin places the
 * strip, LateFrame sets its length again in each frame, and Fade dims and destroys it, called
 * either from outside or by LateFrame once the rocket is gone.
 */
using System.Numerics;
using Wemble.Host;

namespace Wemble.Board;

/// <summary>The glow that a rocket leaves along its way. It fades as soon as the rocket has left the board.</summary>
sealed class RocketWake(SceneObject rocket) : Component
{
    const double FadeSeconds = .25;
    const float Strength = .75f, Width = 1.7f;
    Puppet light = null!;
    bool isFading;

    public static RocketWake Begin(SceneObject rocket, SceneObject items) =>
        new SceneObject("wake", items) { Position = rocket.Position, Angle = rocket.Angle }.Add(new RocketWake(rocket));

    protected override void Created()
    {
        light = Object.Add(new Puppet("pinwheel-ray") { Skin = "yellow", Order = 110, Alpha = Strength });
        light.Play("Shine");
        Object.Scale = new(0, Width, 1);
    }

    protected override void LateFrame()
    {
        if (rocket.IsGone) Fade();
        else Object.Scale = new(Vector3.Distance(rocket.Position, Object.Position), Width, 1);
    }

    public void Fade()
    {
        // LateFrame calls this in each frame after the rocket is gone, but only the first call may
        // start the animation.
        if (isFading) return;
        isFading = true;
        Object.Value(Strength, 0, FadeSeconds, alpha => light.Alpha = (float)alpha).OnEnd(Object.Destroy);
    }
}
