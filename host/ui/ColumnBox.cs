using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts one below the other.</summary>
public sealed class ColumnBox : LineBox
{
    protected override Vector2 SwapAxesIfColumn(Vector2 size) => new(size.Y, size.X);
    protected override bool KnowsLength(AvailableSpace space) => false;
    protected override float OffsetAcross(Seat seat, float width, float availableWidth) => HorizontalOffset(seat, width, availableWidth);

    protected override AvailableSpace SpaceFor(Seat seat, float length, AvailableSpace space, bool isShare) =>
        new(space.Width, length, space.IsWidthExact && seat.Fills);
}
