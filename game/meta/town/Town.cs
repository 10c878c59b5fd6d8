using System.Numerics;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>A view of the garden town: the ground, what stands on it near the middle of the view, and who is there.</summary>
sealed class Town(Vector2 middle) : Component
{
    public const float TileWidth = 128, TileHeight = 64, PixelsPerUnit = 128;

    /// <summary>As far as the ground is painted, less the way from the fountain to the middle of the view.</summary>
    public const float PaintedWidth = 4080, PaintedHeight = 1990;

    const float Crowns = 420;
    const int GroundOrder = -20_000, FlatOrder = -10_000;

    /// <summary>Still waiting for their repair.</summary>
    static bool IsRuined(int area) => area == 6;

    readonly TownPlan plan = Run.Current.Get<Assets>().Load<TownPlan>("data/town")!;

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
        Object.Add(new Backdrop { HasDepth = true });
        LayGround();
        foreach (var element in plan.Elements)
            if (IsShown(element) && IsNear(element.X, element.Y, Crowns)) Place(element);
        Townspeople.Settle(Object);
    }

    /// <summary>Painted in pieces, with all that stands behind the old walls.</summary>
    void LayGround()
    {
        foreach (var piece in Run.Get<Pictures>().InGroup("town-ground"))
            new SceneObject(piece.Name, Object).Add(new Sprite(piece) { Order = GroundOrder });
    }

    bool IsNear(float x, float y, float more)
    {
        var away = ToPixels(x, y) - ToPixels(middle.X, middle.Y);
        return Math.Abs(away.X) < PaintedWidth / 2 + more && away.Y > -PaintedHeight / 2 - TileHeight && away.Y < PaintedHeight / 2 + more;
    }

    /// <summary>The feast is laid on the last day; the cat is awake.</summary>
    static bool IsElsewhere(TownElement element) => element.Name is "Table" or "Cat";

    bool IsShown(TownElement element)
    {
        if (element.Layer == TownLayer.Outside || IsElsewhere(element)) return false;
        bool isInState = element.State == TownState.Always || element.State == (IsRuined(element.Area) ? TownState.Ruined : TownState.Restored);
        return isInState && (element.Look == null || plan.Shown.GetValueOrDefault(element.Name) == element.Look);
    }

    void Place(TownElement element)
    {
        var standing = new SceneObject(element.Name, Object)
        {
            Position = ToWorld(element.X, element.Y, element.Z, element.Depth),
            Scale = new(element.Flip ? -element.Scale : element.Scale, element.Scale, 1),
        };
        Draw(element.File, standing, element.Layer == TownLayer.Ground ? FlatOrder : 0);
        if (element.Name == "Butterfly") standing.Add(new Flutter(element.X));
    }

    /// <summary>Pictures with moving parts come in pieces.</summary>
    void Draw(string file, SceneObject standing, int order)
    {
        var pictures = Run.Get<Pictures>();
        if (!pictures.Has($"{file}#rest"))
        {
            standing.Add(new Sprite(pictures.Of(file)) { Order = order });
            return;
        }
        var rest = pictures.Of($"{file}#rest");
        standing.Add(new Sprite(rest) { Order = order });
        foreach (string kind in MovingPart.Kinds)
        {
            if (!pictures.Has($"{file}#{kind}")) continue;
            var picture = pictures.Of($"{file}#{kind}");
            var away = (picture.Anchor - rest.Anchor) / PixelsPerUnit;
            var part = new SceneObject(kind, standing) { Position = new(away.X, -away.Y, 0) };
            part.Add(new Sprite(picture) { Order = order });
            part.Add(new MovingPart(kind, standing.Position.X));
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
