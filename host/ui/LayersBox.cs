using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts over each other, the last one in front.</summary>
public class LayersBox : Box
{
    public override Vector2 Measure(AvailableSpace space)
    {
        var size = Vector2.Zero;
        foreach (var seat in CollectSeats())
        {
            if (!seat.IsInFlow) continue;
            // Only parts that fill the box get exactly its width.
            seat.Measure(space with { IsWidthExact = space.IsWidthExact && seat.Fills });
            if (seat.IsBackground) continue;  // it will be scaled to the size of the others
            size = Vector2.Max(size, seat.DesiredSize);
        }
        return size;
    }

    protected override void ArrangeSeats(Vector2 size)
    {
        foreach (var seat in SeatsToArrange)
        {
            if (!seat.IsInFlow) continue;
            var partSize = seat.DesiredSize;
            if (seat.IsBackground) partSize = ScaleToCover(partSize, size);
            else if (seat.Fills) partSize = size;
            float x = HorizontalOffset(seat, partSize.X, size.X);
            float y = VerticalOffset(seat, partSize.Y, size.Y);
            Place(seat, x, y, partSize, size);
        }
    }

    /// <summary>Scales a size, with its proportions, until it covers the whole area.</summary>
    static Vector2 ScaleToCover(Vector2 size, Vector2 area)
    {
        if (size.X <= 0 || size.Y <= 0) return area;
        return size * Math.Max(area.X / size.X, area.Y / size.Y);
    }
}
