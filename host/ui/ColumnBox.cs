using System.Numerics;

namespace Wemble.Host;

/// <summary>Parts below each other.</summary>
public sealed class ColumnBox : Line
{
    protected override Vector2 Turn(Vector2 size) => new(size.Y, size.X);
    protected override bool KnowsLength(Room room) => false;
    protected override float AcrossLine(Seat one, float own, float room) => Across(one, own, room);
    protected override Room RoomFor(Seat one, float along, Room room, bool isShare) => new(room.Width, along, room.Exact && one.Fills);
}
