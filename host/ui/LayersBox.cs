using System.Numerics;

namespace Wemble.Host;

/// <summary>Parts over each other, the last one in front.</summary>
public class LayersBox : Box
{
    public override Vector2 Measure(AvailableSpace room)
    {
        var size = Vector2.Zero;
        foreach (var one in Seats)
            if (one.IsInFlow)
            {
                var own = one.Measure(room with { Exact = room.Exact && one.Fills });
                if (!one.Covers) size = Vector2.Max(size, own);
            }
        return size;
    }

    protected override void ArrangeSeats(Vector2 size)
    {
        foreach (var one in SeatsToArrange)
        {
            if (!one.IsInFlow) continue;
            var own = one.Covers ? Cover(one.DesiredSize, size) : one.Fills ? size : one.DesiredSize;
            Place(one, OffsetForSide(one, own.X, size.X), (size.Y - own.Y) * one.VerticalShare, own, size);
        }
    }

    static Vector2 Cover(Vector2 own, Vector2 room) =>
        own.X <= 0 || own.Y <= 0 ? room : own * Math.Max(room.X / own.X, room.Y / own.Y);
}
