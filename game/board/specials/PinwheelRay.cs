using System.Numerics;

namespace Wemble.Board;

/// <summary>A ray of light from a pinwheel to a cell that it will clear.</summary>
/// <param name="toTarget">From the pinwheel to the cell.</param>
sealed class PinwheelRay(Vector3 toTarget, MatchType colour) : Component
{
    const double GrowSeconds = .05;
    const int OrderUnderPinwheel = 99;

    /// <summary>Shoots a ray at a cell. A tile that is hit swells and stays bright, while the rest of the board is dark.</summary>
    public static PinwheelRay Shoot(CellContent pinwheel, Cell target)
    {
        if (target is { HasContent: true, HasBubble: false, CurrentItem: SolidColor tile })
        {
            tile.SortingOrder = Spotlight.LitOrder;
            tile.Swell(.24f, seconds: .25);
        }
        var start = pinwheel.Object.Position;
        var ray = new SceneObject("ray", pinwheel.Grid.BoardRoot) { Position = start };
        return ray.Add(new PinwheelRay(target.Position - start, pinwheel.MatchType));
    }

    protected override void Created()
    {
        var ray = Object.Add(new Puppet("pinwheel-ray") { Skin = colour.ColourName(), Order = OrderUnderPinwheel });
        ray.Play("Shine");
        Object.Angle = MathF.Atan2(toTarget.Y, toTarget.X) * 180 / MathF.PI;
        Object.Scale = new(.1f, 1, 1);
        Object.ScaleTo(new Vector3(toTarget.Length(), 1, 1), GrowSeconds);  // its picture is one cell long
    }
}
