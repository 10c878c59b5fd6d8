using System.Numerics;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>A still view of the garden town: the ground, and on it everything that stands near the middle of the view.</summary>
sealed class Town(Vector2 middle) : Component
{
    public const float TileWidth = 128, TileHeight = 64, PixelsPerUnit = 128;

    // Half of the widest and highest view, and room for the crowns of trees below it.
    const float SeenAcross = 1500, SeenDown = 820, Crowns = 420;
    const int GroundOrder = -30_000, OutsideOrder = -20_000, HazeOrder = -10_000;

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
        new SceneObject("ground", Object).Add(new TownGround(plan, (x, y) => IsNear(x, y, TileWidth)) { Order = GroundOrder });
        TownHaze.Lay(Object, HazeOrder);
        foreach (var element in plan.Elements)
            if (IsShown(element) && IsNear(element.X, element.Y, Crowns)) Place(element);
    }

    bool IsNear(float x, float y, float more)
    {
        var away = ToPixels(x, y) - ToPixels(middle.X, middle.Y);
        return Math.Abs(away.X) < SeenAcross + more && away.Y > -SeenDown - TileHeight && away.Y < SeenDown + more;
    }

    /// <summary>The feast is laid on the last day.</summary>
    static bool IsForLater(TownElement element) => element.Name == "Table";

    bool IsShown(TownElement element)
    {
        if (IsForLater(element)) return false;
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
        standing.Add(new Sprite(Run.Get<Pictures>().Of(element.File))).Order = element.Layer switch
        {
            TownLayer.Ground => HazeOrder + 1,
            TownLayer.Outside => OutsideOrder,
            _ => 0,
        };
    }
}
