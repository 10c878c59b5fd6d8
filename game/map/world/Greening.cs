using System.Numerics;

namespace Wemble.Map;

/// <summary>An area that is restored before the player's eyes: green spreads from its middle, and what grows there springs up as it passes.</summary>
sealed class Greening(HostEngineContainer area, SceneryLook look, FlatPictures ground, List<ThingFigure> things) : Component
{
    public const double Seconds = 1.6;
    const double SwellSeconds = .55, GoSeconds = .2;

    Vector2 middle;
    float reach;

    protected override void Started()
    {
        middle = MapSpace.ToPixels(look.Place.X, look.Place.Y);
        reach = look.Ground.Select(square => Away(new(square.X + 128, square.Y + 128))).DefaultIfEmpty().Max() + 400;
        area.Leaving += Wither;
        if (area is { CameInView: true, Replaces: true } && !look.IsRuined) Spread();
    }

    /// <summary>Along the ground, which is seen half as high as wide.</summary>
    float Away(Vector2 pixels) => ((pixels - middle) * new Vector2(1, 2)).Length();

    double Reached(ThingFigure thing) =>
        Seconds * Math.Sqrt(Math.Min(1, Away(MapSpace.ToPixels(thing.Stand.Thing.Place.X, thing.Stand.Thing.Place.Y)) / reach));

    void Spread()
    {
        Uncover(0);
        Object.Value(0, 1, Seconds, Uncover).With(Ease.InQuad).OnEnd(() => ground.Uncovered = null);
        foreach (var flat in ground.Object.Components.OfType<FlatPictures>().Where(flat => flat != ground))
        {
            flat.Alpha = 0;
            Object.Value(0, 1, Seconds, alpha => flat.Alpha = (float)alpha).With(Ease.InQuad);
        }
        foreach (var thing in things)
        {
            thing.Item.Scale = new(0, 0, 1);
            thing.Item.ScaleTo(1, SwellSeconds).With(Ease.OutBack, overshoot: 2.2).After(Reached(thing));
        }
    }

    void Uncover(double share)
    {
        float half = reach * (float)share + 1;
        ground.Uncovered = new(middle.X - half, middle.Y - half / 2, middle.X + half, middle.Y + half / 2);
    }

    void Wither()
    {
        foreach (var thing in things) thing.Item.ScaleTo(new Vector3(1.1f, 0, 1), GoSeconds).After(Reached(thing));
    }
}
