using System.Numerics;

namespace Wemble.Board;

/// <summary>A ray of light from a pinwheel to what it will clear.</summary>
sealed class PinwheelRay(Vector3 way, MatchType colour) : Component
{
    const double ReachSeconds = .05;
    const int UnderThePinwheel = 99;

    /// <summary>The tile that it strikes jumps, and stands in the light from then on.</summary>
    public static PinwheelRay Draw(CellContent from, Cell to)
    {
        if (to is { HasContent: true, HasBubble: false, CurrentItem: SolidColor tile })
        {
            tile.SortingOrder = Spotlight.LitOrder;
            tile.Swell(.24f, seconds: .25);
        }
        return new SceneObject("ray", from.Grid.BoardRoot) { Position = from.Object.Position }.Add(new PinwheelRay(to.Position - from.Object.Position, from.MatchType));
    }

    protected override void Created()
    {
        var ray = Object.Add(new Puppet("pinwheel-ray") { Skin = colour.ColourName(), Order = UnderThePinwheel });
        ray.Play("Shine");
        Object.Angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        Object.Scale = new(.1f, 1, 1);
        Object.ScaleTo(new Vector3(way.Length(), 1, 1), ReachSeconds);
    }
}
