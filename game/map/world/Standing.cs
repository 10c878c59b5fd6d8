using System.Numerics;

namespace Wemble.Map;

/// <summary>A thing that stands upright in the town. <see cref="StandingOrder"/> draws it before or behind the others.</summary>
/// <param name="band">One of <see cref="MapOrders"/>.</param>
public sealed class Standing(SceneryThing thing, int band, bool moves) : Block
{
    StandingOrder? order;
    bool isOverMist;

    internal SceneryThing Thing => thing;
    internal int Band => isOverMist ? MapOrders.Above : band;
    internal bool Moves => moves;
    internal Vector2 Tile { get; set; }

    /// <summary>The greater, the nearer to the viewer; in tiles.</summary>
    internal float Nearness { get; set; }

    /// <summary>How far it reaches across the view: what is wider is placed first.</summary>
    internal float Width { get; } = thing.To.X - thing.From.X + thing.To.Y - thing.From.Y;

    internal bool IsOverMist
    {
        set
        {
            if (value != isOverMist) order?.SortAnew();
            isOverMist = value;
        }
    }

    protected override void Enabled() => (order = Object.FindAbove<StandingOrder>())?.Add(this);
    protected override void Disabled() => order?.Remove(this);
}
