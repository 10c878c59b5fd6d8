using System.Numerics;

namespace Wemble.Host;

/// <summary>A part that holds others.</summary>
public abstract class Box : Component, IMeasured
{
    readonly List<Seat> seats = [];
    Seat? seat;

    Seat Own => seat ??= Object.Find<Seat>()!;

    /// <summary>Those that take part in the layout now; hidden parts leave no gap.</summary>
    protected List<Seat> Seats
    {
        get
        {
            seats.Clear();
            for (int i = 0; i < Object.Children.Count; i++)
                if (Object.Children[i] is { Active: true } child && child.Find<Seat>() is { } one) seats.Add(one);
            return seats;
        }
    }

    /// <summary>The same seats, while they are placed.</summary>
    protected List<Seat> SeatsToArrange => seats;

    public abstract Vector2 Measure(AvailableSpace room);

    public void Arrange(Vector2 size)
    {
        ArrangeSeats(size);
        foreach (var one in seats)
            if (one.Pin is { } pin) PlacePinned(one, pin);
    }

    protected abstract void ArrangeSeats(Vector2 size);

    /// <summary>Pins count from the edges of the whole part, whatever its padding.</summary>
    void PlacePinned(Seat one, Pin pin)
    {
        var whole = Own.Size;
        var own = one.Measure(new(whole.X, whole.Y));
        if (one.Fills) own = whole;
        Place(one, pin.X * (whole.X - own.X) + pin.Dx, pin.Y * (whole.Y - own.Y) + pin.Dy, own, whole, default);
    }

    /// <param name="x">From the start of the line to the start of the part.</param>
    protected void Place(Seat one, float x, float y, Vector2 own, Vector2 inside) => Place(one, x, y, own, inside, Own.Pad);

    void Place(Seat one, float x, float y, Vector2 own, Vector2 inside, Edges pad)
    {
        bool rightToLeft = Run.Get<Reading>().PlacesFromRight;
        float middle = x + own.X / 2 + (pad.Start - pad.End) / 2 - inside.X / 2;
        one.Place(new(rightToLeft ? -middle : middle, y + own.Y / 2 + (pad.Top - pad.Bottom) / 2 - inside.Y / 2), own, rightToLeft);
    }

    protected float OffsetForSide(Seat one, float own, float room)
    {
        bool rightToLeft = Run.Get<Reading>().PlacesFromRight;
        return one.Side switch
        {
            Side.Start => 0,
            Side.Middle => (room - own) / 2,
            Side.End => room - own,
            _ => (one.Side == Side.Left) == rightToLeft ? room - own : 0,
        };
    }

    /// <summary>Takes in new parts in place of those it holds.</summary>
    public void Refill(Func<IEnumerable<Component?>> parts)
    {
        for (int i = Object.Children.Count - 1; i >= 0; i--) Object.Children[i].Destroy();
        Add(parts);
    }

    /// <summary>Takes in more parts after those it holds.</summary>
    public void Add(Func<IEnumerable<Component?>> parts)
    {
        using var here = Run.Enter();
        var bench = Run.Get<Workbench>().Make(Object, () => Parts.Layers([.. parts()]));
        var made = bench.Children[0].Children;
        while (made.Count > 0) made[0].PutUnder(Object, keepPlace: false);
        bench.Destroy();
    }
}
