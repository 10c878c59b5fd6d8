namespace Wemble.Board;

/// <summary>A glow along the way of something fast: a rocket, a cork. It fades as soon as that has left the board.</summary>
sealed class LightTrail(SceneObject flyer, MatchType colour) : Component
{
    const double FadeSeconds = .25;
    const float Strength = .75f, Width = 1.7f;
    Puppet light = null!;
    bool isFading;

    /// <summary>From where it stands now.</summary>
    public static LightTrail Behind(SceneObject flyer, Grid grid, MatchType colour) =>
        new SceneObject("wake", grid.BoardRoot) { Position = flyer.Position }.Add(new LightTrail(flyer, colour));

    protected override void Created()
    {
        light = Object.Add(new Puppet("pinwheel-ray") { Skin = colour.ColourName(), Order = 110, Alpha = Strength });
        light.Play("Shine");
        Object.Scale = new(0, Width, 1);
    }

    protected override void LateFrame()
    {
        if (flyer.IsGone)
        {
            Fade();
            return;
        }
        var way = flyer.Position - Object.Position;
        Object.Scale = new(way.Length(), Width, 1);
        Object.Angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
    }

    public void Fade()
    {
        if (isFading) return;
        isFading = true;
        Object.Value(Strength, 0, FadeSeconds, alpha => light.Alpha = (float)alpha).OnEnd(Object.Destroy);
    }
}
