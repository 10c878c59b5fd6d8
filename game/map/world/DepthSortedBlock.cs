using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Draws a thing that stands upright on the map. The <see cref="DepthSorter"/> sets its drawing order, so that near things cover distant
/// ones.
/// </summary>
/// <param name="baseOrder">One of <see cref="MapOrders"/>. Only things with the same base order are sorted among each other.</param>
/// <param name="moves">Whether the thing can change its place. Then it is sorted anew in each frame.</param>
public sealed class DepthSortedBlock(SceneryThing thing, int baseOrder, bool moves) : Block
{
    DepthSorter? sorter;
    bool isOverMist;

    internal SceneryThing Thing => thing;
    internal int BaseOrder => isOverMist ? MapOrders.OverMist : baseOrder;
    internal bool Moves => moves;

    /// <summary>The thing's place, in tiles. The sorter sets it.</summary>
    internal Vector2 Tile { get; set; }

    /// <summary>How near the thing is to the player, in tiles. Nearer things are drawn later. The sorter sets it.</summary>
    internal float Nearness { get; set; }

    /// <summary>The thing's width on the screen, in tiles. Its ground is drawn as a diamond, as wide as both sides together.</summary>
    internal float Width { get; } = thing.To.X - thing.From.X + thing.To.Y - thing.From.Y;

    internal bool IsOverMist
    {
        set
        {
            if (value != isOverMist) sorter?.SortAll();
            isOverMist = value;
        }
    }

    protected override void Enabled()
    {
        sorter = Object.FindAbove<DepthSorter>();
        sorter?.Add(this);
    }

    protected override void Disabled() => sorter?.Remove(this);
}
