using System.Numerics;

namespace Wemble.Host;

/// <summary>Parts side by side, from where reading begins.</summary>
public sealed class RowBox : LineBox
{
    protected override Vector2 Turn(Vector2 size) => size;
    protected override bool KnowsLength(AvailableSpace room) => room.Exact;
    protected override float AcrossLine(Seat one, float own, float room) => (room - own) * one.VerticalShare;
    protected override AvailableSpace RoomFor(Seat one, float along, AvailableSpace room, bool isShare) => new(along, room.Height, isShare && one.Grow > 0);
}
