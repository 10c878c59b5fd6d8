using System.Numerics;

namespace Wemble.Host;

/// <summary>Parts side by side, from where reading begins.</summary>
public sealed class RowBox : Line
{
    protected override Vector2 Turn(Vector2 size) => size;
    protected override bool KnowsLength(Room room) => room.Exact;
    protected override float AcrossLine(Seat one, float own, float room) => (room - own) * one.Down;
    protected override Room RoomFor(Seat one, float along, Room room, bool isShare) => new(along, room.Height, isShare && one.Grow > 0);
}
