using System.Numerics;

namespace Wemble.Host;

/// <summary>What rows and columns share. In its vectors X runs along the line and Y across it.</summary>
public abstract class LineBox : Box
{
    /// <summary>Between neighbours. Negative: they overlap.</summary>
    public float Gap { get; set; }

    /// <summary>Swaps the axes where the line runs down. Its own inverse.</summary>
    protected abstract Vector2 Turn(Vector2 size);

    /// <summary>Whether parts that grow can be given their shares while measuring.</summary>
    protected abstract bool KnowsLength(AvailableSpace room);
    protected abstract float AcrossLine(Seat one, float own, float room);
    protected abstract AvailableSpace RoomFor(Seat one, float along, AvailableSpace room, bool isShare);

    public override Vector2 Measure(AvailableSpace room)
    {
        float whole = Turn(new(room.Width, room.Height)).X, length = -Gap, breadth = 0, shares = 0, longestShare = 0;
        bool sharesLater = KnowsLength(room);
        var seats = Seats;
        foreach (var one in seats)
        {
            if (!one.IsInFlow) continue;
            shares += one.Grow;
            length += Gap;
            if (sharesLater && one.Grow > 0) continue;
            var own = Turn(one.Measure(RoomFor(one, Math.Max(0, whole - length), room, isShare: false)));
            if (one.Grow > 0) longestShare = Math.Max(longestShare, own.X / one.Grow);
            else length += own.X;
            breadth = Math.Max(breadth, own.Y);
        }
        length = Math.Max(0, length);
        if (!sharesLater || shares == 0) return Turn(new(length + longestShare * shares, breadth));

        foreach (var one in seats)
            if (one is { IsInFlow: true, Grow: > 0 })
                breadth = Math.Max(breadth, Turn(one.Measure(RoomFor(one, Share(one, whole - length, shares), room, isShare: true))).Y);
        return Turn(new(whole, breadth));
    }

    protected override void ArrangeSeats(Vector2 size)
    {
        var room = Turn(size);
        float left = room.X + Gap, shares = 0;
        foreach (var one in SeatsToArrange)
        {
            if (!one.IsInFlow) continue;
            left -= Gap + (one.Grow > 0 ? 0 : Turn(one.DesiredSize).X);
            shares += one.Grow;
        }
        float at = shares > 0 ? 0 : left / 2;
        foreach (var one in SeatsToArrange)
        {
            if (!one.IsInFlow) continue;
            var own = Turn(one.DesiredSize);
            if (one.Grow > 0) own.X = Share(one, left, shares);
            if (one.Fills) own.Y = room.Y;
            var place = Turn(new(at, AcrossLine(one, own.Y, room.Y)));
            Place(one, place.X, place.Y, Turn(own), size);
            at += own.X + Gap;
        }
    }

    // What grows has no length of its own: two with equal shares are equally long, whatever their texts.
    static float Share(Seat one, float left, float shares) => Math.Max(0, left * one.Grow / shares);
}
