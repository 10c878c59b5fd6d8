using Wemble.Host;

namespace Wemble.Board;

/// <summary>Darkens the board behind something bright.</summary>
sealed class Dusk : Seen
{
    const float Depth = .4f;

    public static Dusk Fall(Grid grid, int order)
    {
        var dusk = new SceneObject("dusk", grid.Items) { Position = grid.Items.ToLocal(grid.Object.WorldPosition) }.Add(new Dusk { Order = order, Alpha = 0 });
        dusk.Object.Value(0, Depth, .2, alpha => dusk.Alpha = (float)alpha);
        return dusk;
    }

    public void Lift() => Object.Value(Alpha, 0, .1, alpha => Alpha = (float)alpha).OnEnd(Object.Destroy);

    protected override void Paint(Painter p) => p.Area(new(-6000, -4000, 6000, 4000), new(20, 10, 40));
}
