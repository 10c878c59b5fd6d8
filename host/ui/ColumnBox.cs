using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts one below the other.</summary>
public sealed class ColumnBox : LineBox
{
    protected override Vector2 SwapAxesIfColumn(Vector2 size) => new(size.Y, size.X);
    protected override bool KnowsLength(AvailableSpace space) => false;
    protected override float OffsetAcross(PartLayout layout, float width, float availableWidth) =>
        HorizontalOffset(layout, width, availableWidth);

    protected override AvailableSpace SpaceFor(PartLayout layout, float length, AvailableSpace space, bool isShare) =>
        new(space.Width, length, space.IsWidthExact && layout.Fills);
}
