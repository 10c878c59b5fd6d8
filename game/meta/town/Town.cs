using System.Numerics;
using SkiaSharp;
using Wemble.Host;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// A view of the garden town: the ground, what stands on it near the middle of the view, and who is there. Ruined at first, it wakes
/// place by place.
/// </summary>
sealed class Town(Vector2 middle, int stars) : Component
{
    public const float TileWidth = 128, TileHeight = 64, PixelsPerUnit = 128;

    /// <summary>As far as the ground is painted, less the way from the fountain to the middle of the view.</summary>
    public const float PaintedWidth = 4080, PaintedHeight = 1990;

    const float Crowns = 420;
    const int GroundOrder = -20_000, GreenOrder = GroundOrder + 1, FlatOrder = -10_000;
    const double GreenSeconds = .8, SwellSeconds = .55, GoSeconds = .12, NodSeconds = .6;

    readonly TownPlan plan = Run.Current.Get<Assets>().Load<TownPlan>("data/town")!;
    readonly Dictionary<TownElement, SceneObject> standing = [];
    Restoration restoration = null!;
    Townspeople people = null!;

    /// <summary>How many of the player's stars it shows.</summary>
    public int Stars { get; private set; } = stars;

    public int StarsForAll => plan.Places.Length;

    /// <summary>From tiles to pixels around the fountain, y down.</summary>
    public static Vector2 ToPixels(float x, float y, float height = 0) =>
        new((x - y) * TileWidth / 2, (x + y - height * 2) * TileHeight / 2);

    /// <summary>A place in the scene. What stands nearer to the viewer lies nearer to the camera.</summary>
    public static Vector3 ToWorld(float x, float y, float height = 0, float nearer = 0)
    {
        var pixels = ToPixels(x, y, height);
        return new(pixels.X / PixelsPerUnit, -pixels.Y / PixelsPerUnit, -(x + y + nearer) / 100);
    }

    protected override void Created()
    {
        restoration = new(plan);
        Stars = Math.Min(Stars, restoration.StarsForAll);
        Object.Add(new Block { HasDepth = true });
        LayGround();
        foreach (var element in plan.Elements)
            if (IsNear(element.X, element.Y, Crowns) && restoration.IsShown(element, Stars)) Place(element);
        people = new SceneObject("people", Object).Add(new Townspeople());
    }

    /// <summary>Painted in pieces, with all that stands behind the old walls: dry, and over that the green of the restored places.</summary>
    void LayGround()
    {
        foreach (var piece in Run.Get<Pictures>().InGroup("town-dry"))
            new SceneObject(piece.Name, Object).Add(new Sprite(piece) { Order = GroundOrder });
        var green = LayGreen();
        for (int star = 1; star <= Stars; star++) green.Ovals.Add(GreenAround(restoration.PlaceOfStar(star)));
    }

    Uncovered LayGreen() =>
        new SceneObject("green", Object).Add(new Uncovered([.. Run.Get<Pictures>().InGroup("town-ground")]) { Order = GreenOrder });

    static SKRect GreenAround(TownPlace place, float share = 1)
    {
        var middle = ToPixels(place.X, place.Y);
        float width = place.Reach * TileWidth * share * .7071f, height = width * TileHeight / TileWidth;
        return new(middle.X - width, middle.Y - height, middle.X + width, middle.Y + height);
    }

    /// <summary>Null when the whole town is awake.</summary>
    public TownPlace? NextPlace => Stars < restoration.StarsForAll ? restoration.PlaceOfStar(Stars + 1) : null;

    /// <summary>One more star: its place is restored before the player's eyes.</summary>
    public void WakeNextPlace()
    {
        if (NextPlace is not { } place) return;
        Stars++;
        SpreadGreen(place);
        foreach (var element in plan.Elements)
            if (IsNear(element.X, element.Y, Crowns) && restoration.IsShown(element, Stars) != standing.ContainsKey(element)) Exchange(element);
        people.Cheer(new(place.X, place.Y));
    }

    /// <summary>In a layer of its own: the rest of the ground need not be painted anew.</summary>
    void SpreadGreen(TownPlace place)
    {
        var spot = LayGreen();
        spot.Ovals.Add(default);
        Object.Value(0, 1, GreenSeconds, share => spot.Ovals[0] = GreenAround(place, (float)share));
    }

    void Exchange(TownElement element)
    {
        if (standing.Remove(element, out var old))
        {
            old.ScaleTo(old.Scale * new Vector3(1.1f, .7f, 1), GoSeconds).OnEnd(old.Destroy);
            return;
        }
        Place(element);
        var risen = standing[element];
        var size = risen.Scale;
        risen.Scale = size * new Vector3(.7f, .2f, 1);
        risen.ScaleTo(size, SwellSeconds).With(Ease.OutBack, overshoot: 2.2);
    }

    /// <summary>What the next star will restore shows itself.</summary>
    public void NodNextPlace()
    {
        foreach (var (element, thing) in standing)
        {
            if (restoration.StarOf(element) != Stars + 1) continue;
            thing.StopMotion(this, complete: true);
            thing.Punch(new(.12f, .16f, 0), NodSeconds, swings: 3).Named(this);
        }
    }

    bool IsNear(float x, float y, float more)
    {
        var away = ToPixels(x, y) - ToPixels(middle.X, middle.Y);
        return Math.Abs(away.X) < PaintedWidth / 2 + more && away.Y > -PaintedHeight / 2 - TileHeight && away.Y < PaintedHeight / 2 + more;
    }

    void Place(TownElement element)
    {
        var thing = standing[element] = new SceneObject(element.Name, Object)
        {
            Position = ToWorld(element.X, element.Y, element.Z, element.Depth),
            Scale = new(element.Flip ? -element.Scale : element.Scale, element.Scale, 1),
        };
        Draw(element.File, thing, element.Layer == TownLayer.Ground ? FlatOrder : 0);
        if (element.Name == "Butterfly") thing.Add(new Flutter(element.X));
    }

    /// <summary>Pictures with moving parts come in pieces.</summary>
    void Draw(string file, SceneObject thing, int order)
    {
        var pictures = Run.Get<Pictures>();
        if (!pictures.Has($"{file}#rest"))
        {
            thing.Add(new Sprite(pictures.Of(file)) { Order = order });
            return;
        }
        var rest = pictures.Of($"{file}#rest");
        thing.Add(new Sprite(rest) { Order = order });
        foreach (string kind in MovingPart.Kinds)
        {
            if (!pictures.Has($"{file}#{kind}")) continue;
            var picture = pictures.Of($"{file}#{kind}");
            var away = (picture.Anchor - rest.Anchor) / PixelsPerUnit;
            var part = new SceneObject(kind, thing) { Position = new(away.X, -away.Y, 0) };
            part.Add(new Sprite(picture) { Order = order });
            part.Add(new MovingPart(kind, thing.Position.X));
        }
    }

    /// <summary>Puts a figure on a tile. It faces as it did.</summary>
    public static void Stand(SceneObject figure, Vector2 tile) => figure.Position = ToWorld(tile.X, tile.Y);

    /// <summary>Figures are drawn looking to the right.</summary>
    public static void Face(SceneObject figure, Vector2 way)
    {
        float size = Math.Abs(figure.Scale.X);
        figure.Scale = figure.Scale with { X = way.X - way.Y >= 0 ? size : -size };
    }
}
