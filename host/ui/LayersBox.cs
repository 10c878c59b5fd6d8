using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts over each other, the last one in front.</summary>
public class LayersBox : Box
{
    public override Vector2 Measure(AvailableSpace space)
    {
        var size = Vector2.Zero;
        foreach (var layout in CollectParts())
        {
            if (!layout.IsInFlow) continue;
            // Only parts that fill the box must be exactly as wide as it. The others may be narrower.
            layout.Measure(space with { IsWidthExact = space.IsWidthExact && layout.Fills });
            if (layout.IsScaledToCover) continue;  // it will be scaled to the size of the others
            size = Vector2.Max(size, layout.DesiredSize);
        }
        return size;
    }

    protected override void ArrangeParts(Vector2 size)
    {
        foreach (var layout in PartsToArrange)
        {
            if (!layout.IsInFlow) continue;
            var partSize = layout.DesiredSize;
            if (layout.IsScaledToCover) partSize = ScaleToCover(partSize, size);
            else if (layout.Fills) partSize = size;
            float x = HorizontalOffset(layout, partSize.X, size.X);
            float y = VerticalOffset(layout, partSize.Y, size.Y);
            Place(layout, x, y, partSize, size);
        }
    }

    /// <summary>Scales a size, with its proportions, until it covers the whole area.</summary>
    static Vector2 ScaleToCover(Vector2 size, Vector2 area)
    {
        if (size.X <= 0 || size.Y <= 0) return area;
        return size * Math.Max(area.X / size.X, area.Y / size.Y);
    }
}
