using System.Numerics;

namespace Wemble.Host;

/// <summary>Parts below each other.</summary>
public sealed class ColumnBox : LineBox
{
    protected override Vector2 Turn(Vector2 size) => new(size.Y, size.X);
    protected override bool KnowsLength(AvailableSpace room) => false;
    protected override float AcrossLine(Seat one, float own, float room) => OffsetForSide(one, own, room);
    protected override AvailableSpace RoomFor(Seat one, float along, AvailableSpace room, bool isShare) => new(room.Width, along, room.Exact && one.Fills);
}
