namespace Wemble.Board;

/// <summary>A trail of light behind something fast, such as a rocket or a cork. It fades when that object is gone.</summary>
sealed class LightTrail(SceneObject flyingObject, MatchType colour) : Component
{
    const double FadeSeconds = .25;
    const float Strength = .75f, Width = 1.7f;
    Puppet light = null!;
    bool isFading;

    /// <summary>Starts a trail at the object's current position. It gets longer while the object flies on.</summary>
    public static LightTrail Behind(SceneObject flyingObject, Grid grid, MatchType colour) =>
        new SceneObject("light trail", grid.BoardRoot) { Position = flyingObject.Position }.Add(new LightTrail(flyingObject, colour));

    protected override void Created()
    {
        light = Object.Add(new Puppet("pinwheel-ray") { Skin = colour.ColourName(), Order = 110, Alpha = Strength });
        light.Play("Shine");
        Object.Scale = new(0, Width, 1);
    }

    protected override void LateFrame()
    {
        if (flyingObject.IsGone)
        {
            Fade();
            return;
        }
        // Stretch the trail from the place where it began to the flying object.
        var toFlyingObject = flyingObject.Position - Object.Position;
        Object.Scale = new(toFlyingObject.Length(), Width, 1);
        Object.Angle = MathF.Atan2(toFlyingObject.Y, toFlyingObject.X) * 180 / MathF.PI;
    }

    public void Fade()
    {
        if (isFading) return;
        isFading = true;
        Object.Animate(Strength, 0, FadeSeconds, alpha => light.Alpha = (float)alpha).OnEnd(Object.Destroy);
    }
}
