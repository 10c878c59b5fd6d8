using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Shows how an area is restored while the player watches. The ruined and the restored area each have a Greening. In the restored one,
/// green ground spreads from the middle, and each plant and building grows when the green reaches it. In the ruined one, they shrink.
/// </summary>
/// <param name="ground">The ground of the area. Its object may have further flat pictures, such as flowers.</param>
sealed class Greening(HostEngineContainer area, SceneryLook look, FlatPictures ground, List<ThingFigure> things) : Component
{
    public const double SpreadSeconds = 1.6;
    const double GrowSeconds = .55, ShrinkSeconds = .2;

    /// <summary>The middle of the area, and the distance from there to its farthest ground, in pixels.</summary>
    Vector2 middle;
    float radius;

    protected override void Started()
    {
        middle = MapSpace.ToPixels(look.Place.X, look.Place.Y);

        // The green spreads from the middle of the area until it covers all of the ground. The ground consists of square pictures of 256
        // pixels. Measure the distance to the middle of the farthest one, and add more than enough for its corners.
        const float CornerMargin = 400;
        var distances = look.Ground.Select(square => DistanceFromMiddle(new(square.X + 128, square.Y + 128)));
        radius = distances.DefaultIfEmpty().Max() + CornerMargin;
        area.Disappearing += ShrinkBuildingsAndPlants;  // ruins shrink when the restored area replaces them
        bool wasJustRestored = area.ReplacedOtherVariant && !look.IsRuined;
        if (wasJustRestored && area.AppearedInView) SpreadGreenFromMiddle();
    }

    /// <summary>
    /// The distance along the ground. The camera looks down at an angle, so the ground's height on the screen is only half its real one.
    /// </summary>
    float DistanceFromMiddle(Vector2 pixels) => ((pixels - middle) * new Vector2(1, 2)).Length();

    void SpreadGreenFromMiddle()
    {
        ShowGround(0);
        Object.Animate(0, 1, SpreadSeconds, ShowGround).With(Ease.InQuad).OnEnd(() => ground.VisibleOval = null);  // null: all is visible
        foreach (var flat in ground.Object.Components.OfType<FlatPictures>().Where(flat => flat != ground))
        {
            flat.Alpha = 0;
            Object.Animate(0, 1, SpreadSeconds, alpha => flat.Alpha = (float)alpha).With(Ease.InQuad);
        }
        foreach (var thing in things)
        {
            thing.Item.Scale = new(0, 0, 1);
            thing.Item.ScaleTo(1, GrowSeconds).With(Ease.OutBack, overshoot: 2.2).After(DelayOf(thing));
        }
    }

    /// <param name="share">How far the green has spread, from 0 to 1.</param>
    void ShowGround(double share)
    {
        float halfWidth = radius * (float)share + 1;
        float halfHeight = halfWidth / 2;
        ground.VisibleOval = new(middle.X - halfWidth, middle.Y - halfHeight, middle.X + halfWidth, middle.Y + halfHeight);
    }

    void ShrinkBuildingsAndPlants()
    {
        foreach (var thing in things) thing.Item.ScaleTo(new Vector3(1.1f, 0, 1), ShrinkSeconds).After(DelayOf(thing));
    }

    /// <returns>The seconds until the green reaches this thing.</returns>
    double DelayOf(ThingFigure thing)
    {
        var place = thing.Block.Thing.Place;
        float distance = DistanceFromMiddle(MapSpace.ToPixels(place.X, place.Y));

        // The distance that the green has covered grows with the square of the time (Ease.InQuad). So the time is the square root.
        return SpreadSeconds * Math.Sqrt(Math.Min(1, distance / radius));
    }
}
