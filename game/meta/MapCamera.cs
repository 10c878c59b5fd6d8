using System.Numerics;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Shows the heart of the garden, from the house to the tea corner, in any window. It leaves it only as far as it must.</summary>
sealed class MapCamera(Camera camera) : Component
{
    const float Width = 2080, Height = 1170, PerSecond = 3, NearEnough = .004f;

    // Room around the kept place, in shares of the view: for its sign, the counters and the play button.
    const float Aside = .17f, Above = .27f, Below = .3f;

    Vector3 home;

    /// <summary>A place that has to be well in view.</summary>
    public Vector3? Keeps { get; set; }

    protected override void Created()
    {
        home = Object.Position;
        Run.Get<Screen>().Changed += Fit;
        Fit();
    }

    protected override void Destroyed() => Run.Get<Screen>().Changed -= Fit;

    void Fit()
    {
        var screen = Run.Get<Screen>().Size;
        float height = Math.Max(Height, Width * screen.Y / screen.X);
        float most = Math.Min(Town.PaintedHeight, Town.PaintedWidth * screen.Y / screen.X);
        camera.Size = Math.Min(height, most) / 2 / Town.PixelsPerUnit;
        Arrive();
    }

    /// <summary>Without gliding.</summary>
    public void Arrive() => Object.Position = Goal();

    protected override void Frame()
    {
        var goal = Goal();
        Object.Position = Vector3.Distance(Object.Position, goal) < NearEnough ? goal
            : Vector3.Lerp(Object.Position, goal, 1 - MathF.Exp(-PerSecond * (float)Clock.Delta));
    }

    /// <summary>Never beyond the painted ground.</summary>
    Vector3 Goal()
    {
        if (Keeps is not { } place) return home;
        Vector2 view = camera.View, away = new(place.X - home.X, place.Y - home.Y);
        var beyond = away - Vector2.Clamp(away, view * new Vector2(Aside - .5f, Below - .5f), view * new Vector2(.5f - Aside, .5f - Above));
        var free = Vector2.Max(Vector2.Zero, (new Vector2(Town.PaintedWidth, Town.PaintedHeight) / Town.PixelsPerUnit - view) / 2);
        return home + new Vector3(Vector2.Clamp(beyond, -free, free), 0);
    }
}
