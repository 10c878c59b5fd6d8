using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Sorts what stands by its place, and against wider things by their footprints: sorted by its middle alone, the gate would
/// cover those who stand before its far end.
/// </summary>
[Order(90)]
public sealed class StandingOrder : Component
{
    const float Wide = 1.7f, Beside = .9f, Clear = .05f, KeepsRank = .0004f, StepsATile = 2000;

    readonly List<Standing> all = [], wide = [], moving = [];
    bool hasChanged;

    internal void Add(Standing one)
    {
        all.Add(one);
        if (one.Moves) moving.Add(one);
        hasChanged = true;
    }

    internal void Remove(Standing one)
    {
        all.Remove(one);
        moving.Remove(one);
        hasChanged = true;
    }

    internal void SortAnew() => hasChanged = true;

    protected override void LateFrame()
    {
        if (hasChanged)
        {
            hasChanged = false;
            wide.Clear();
            wide.AddRange(all.Where(one => one.Width >= Wide && one.Band == MapOrders.Standing).OrderByDescending(one => one.Width));
            foreach (var one in wide) Place(one);
            foreach (var one in all) Place(one);
        }
        else
            foreach (var one in moving) Place(one);
    }

    void Place(Standing one)
    {
        one.Tile = MapSpace.ToTile(one.Object.WorldPosition);
        float own = one.Tile.X + one.Tile.Y + one.Thing.Depth + Storey(one.Thing.Layer), nearness = own;
        if (one.Band == MapOrders.Standing)
            foreach (var other in wide)
            {
                if (other.Width <= one.Width) break;
                // Those who are moved past the same thing keep their order among each other.
                nearness = SideOf(one, other) switch
                {
                    > 0 => Math.Max(nearness, other.Nearness + Clear + own * KeepsRank + Clear),
                    < 0 => Math.Min(nearness, other.Nearness - Clear + own * KeepsRank - Clear),
                    _ => nearness,
                };
            }
        one.Nearness = nearness;
        one.Order = one.Band + (int)(nearness * (one.Band < 0 ? 100 : StepsATile));
    }

    static float Storey(SceneryLayer layer) => layer switch { SceneryLayer.Windows => .01f, SceneryLayer.Roof => .02f, _ => 0 };

    /// <returns>1: before it; -1: behind it; 0: beside it, or the plan says.</returns>
    static int SideOf(Standing one, Standing other)
    {
        Vector2 away = one.Tile - other.Tile, from = other.Thing.From, to = other.Thing.To;
        float across = away.X - away.Y, reach = Beside + one.Width / 2;
        if (across > to.X - from.Y + reach || across < from.X - to.Y - reach) return 0;
        bool isBefore = away.X >= to.X || away.Y >= to.Y, isBehind = away.X <= from.X || away.Y <= from.Y;
        if (isBefore || isBehind) return isBefore == isBehind || isBehind && one.Thing.Depth > 0 ? 0 : isBefore ? 1 : -1;
        if (other.Thing.IsOpen || one.Object.WorldPosition.Y > .05f) return 1;
        if (one.Thing.Depth != 0) return 0;
        // In a gateway it counts on which side of the gate one is.
        Vector2 size = to - from, inside = away - (from + to) / 2;
        return size.X * 2 < size.Y ? Math.Sign(inside.X) : size.Y * 2 < size.X ? Math.Sign(inside.Y) : 0;
    }
}
