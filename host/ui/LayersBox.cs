using System.Numerics;

namespace Wemble.Host;

/// <summary>Parts over each other, the last one in front.</summary>
public class LayersBox : Box
{
    public override Vector2 Measure(Room room)
    {
        var size = Vector2.Zero;
        foreach (var one in Seats)
            if (one.InLine)
            {
                var own = one.Measure(room with { Exact = room.Exact && one.Fills });
                if (!one.Covers) size = Vector2.Max(size, own);
            }
        return size;
    }

    protected override void ArrangeInLine(Vector2 size)
    {
        foreach (var one in Placing)
        {
            if (!one.InLine) continue;
            var own = one.Covers ? Cover(one.Wanted, size) : one.Fills ? size : one.Wanted;
            Place(one, Across(one, own.X, size.X), (size.Y - own.Y) * one.Down, own, size);
        }
    }

    static Vector2 Cover(Vector2 own, Vector2 room) =>
        own.X <= 0 || own.Y <= 0 ? room : own * Math.Max(room.X / own.X, room.Y / own.Y);
}
