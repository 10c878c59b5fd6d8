using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Sets the drawing order of the things on the map, so that near things cover distant ones. Usually the middle of a thing decides. That
/// isn't enough for wide things: the gate would cover people who stand in front of its far end. So each thing is also compared with the
/// ground that wider things cover.
/// </summary>
[Order(90)]
public sealed class DepthSorter : Component
{
    /// <summary>Things of at least this width, in tiles, are wide.</summary>
    const float MinWideWidth = 1.7f;

    /// <summary>Things that are farther to the left or right of a wide thing don't overlap it on the screen.</summary>
    const float SideMargin = .9f;

    /// <summary>Things in front of a wide thing are at least about this much nearer than it, things behind it this much farther.</summary>
    const float DistanceFromWideThing = .1f;

    /// <summary>Things in front of the same wide thing are sorted by this small share of their own nearness.</summary>
    const float TieBreakerShare = .0004f;

    /// <summary>How much higher the drawing order of a thing is if it is one tile nearer.</summary>
    const float OrdersPerTile = 2000, GroundOrdersPerTile = 100;

    readonly List<DepthSortedBlock> blocks = [], movingBlocks = [];

    /// <summary>The wide things, from the widest to the narrowest.</summary>
    readonly List<DepthSortedBlock> wideBlocks = [];
    bool mustSortAll;

    internal void Add(DepthSortedBlock block)
    {
        blocks.Add(block);
        if (block.Moves) movingBlocks.Add(block);
        mustSortAll = true;
    }

    internal void Remove(DepthSortedBlock block)
    {
        blocks.Remove(block);
        movingBlocks.Remove(block);
        mustSortAll = true;
    }

    /// <summary>Sorts all things at the end of this frame. Otherwise only moving things are sorted.</summary>
    internal void SortAll() => mustSortAll = true;

    protected override void LateFrame()
    {
        if (!mustSortAll)
        {
            foreach (var block in movingBlocks) SetOrder(block);
            return;
        }
        mustSortAll = false;

        // The order of each thing depends on the wider things, so the widest come first.
        var widestFirst = blocks.OrderByDescending(block => block.Width).ToList();
        wideBlocks.Clear();
        wideBlocks.AddRange(widestFirst.Where(IsWide));  // SetOrder compares each thing with them
        foreach (var block in widestFirst) SetOrder(block);
    }

    static bool IsWide(DepthSortedBlock block) => block.Width >= MinWideWidth && block.BaseOrder == MapOrders.Standing;

    /// <summary>Calculates how near a thing is to the player, and from that its drawing order.</summary>
    void SetOrder(DepthSortedBlock block)
    {
        block.Tile = MapSpace.ToTile(block.Object.WorldPosition);

        // On the screen, x runs to the lower right and y to the lower left. So the larger x + y is, the nearer the thing is.
        float ownNearness = block.Tile.X + block.Tile.Y + block.Thing.ForwardShift + LayerOffset(block.Thing.Layer);
        bool isStanding = block.BaseOrder == MapOrders.Standing;
        float nearness = isStanding ? AdjustNearnessToWiderThings(block, ownNearness) : ownNearness;
        block.Nearness = nearness;

        // MapOrders has less room for things that lie on the ground.
        bool liesOnGround = block.BaseOrder < 0;
        float ordersPerTile = liesOnGround ? GroundOrdersPerTile : OrdersPerTile;
        block.Order = block.BaseOrder + (int)(nearness * ordersPerTile);
    }

    /// <summary>A house consists of walls, windows and a roof at the same place. They are drawn in this order.</summary>
    static float LayerOffset(SceneryLayer layer) => layer switch { SceneryLayer.Windows => .01f, SceneryLayer.Roof => .02f, _ => 0 };

    /// <summary>Makes a thing nearer than the wider things behind it, and farther than the wider things in front of it.</summary>
    /// <returns>The thing's new nearness.</returns>
    float AdjustNearnessToWiderThings(DepthSortedBlock block, float ownNearness)
    {
        float nearness = ownNearness;
        foreach (var wideBlock in wideBlocks)
        {
            if (wideBlock.Width <= block.Width) break;  // the following ones are even narrower
            int side = SideOf(block, wideBlock);
            bool isInFront = side > 0;
            bool isBehind = side < 0;

            // If several things are moved in front of the same wide thing, the tie-breaker keeps them in their own order.
            float tieBreaker = ownNearness * TieBreakerShare;
            if (isInFront) nearness = Math.Max(nearness, wideBlock.Nearness + DistanceFromWideThing + tieBreaker);
            if (isBehind) nearness = Math.Min(nearness, wideBlock.Nearness - DistanceFromWideThing + tieBreaker);
        }
        return nearness;
    }

    /// <returns>1 if the thing is in front of the wide one, -1 if it is behind it. 0 if its own nearness decides.</returns>
    static int SideOf(DepthSortedBlock block, DepthSortedBlock wideBlock)
    {
        // The ground that the wide thing covers, and the other thing's place, both counted from the wide thing's place.
        Vector2 from = wideBlock.Thing.From, to = wideBlock.Thing.To;
        var offset = block.Tile - wideBlock.Tile;

        // On the screen, x runs to the lower right and y to the lower left. So x - y says how far to the right something is. The left
        // corner of the covered ground has its smallest x and its largest y, the right corner the reverse.
        float offsetToTheRight = offset.X - offset.Y;
        float leftCorner = from.X - to.Y, rightCorner = to.X - from.Y;
        float margin = SideMargin + block.Width / 2;
        if (offsetToTheRight > rightCorner + margin || offsetToTheRight < leftCorner - margin) return 0;  // they don't overlap

        bool isInFront = offset.X >= to.X || offset.Y >= to.Y;
        bool isBehind = offset.X <= from.X || offset.Y <= from.Y;
        if (isInFront && isBehind) return 0;  // it stands beside the left or the right corner
        if (isInFront) return 1;

        // If the scenery's description moves the thing forward, it isn't pushed back behind the wide one.
        bool isMovedForward = block.Thing.ForwardShift > 0;
        if (isBehind) return isMovedForward ? 0 : -1;

        // The thing is inside the ground that the wide one covers: on a bridge, on a table or in a gateway.
        bool standsOnIt = wideBlock.Thing.CanBeStoodOn || block.Object.WorldPosition.Y > .05f;  // or it is higher than the ground
        if (standsOnIt) return 1;
        if (block.Thing.ForwardShift != 0) return 0;  // the scenery's description says how near the thing is

        // In a gateway, it matters on which side of the gate's middle line the thing is. A gate is much longer than it is thick.
        var size = to - from;
        var offsetFromMiddle = offset - (from + to) / 2;
        if (size.X * 2 < size.Y) return Math.Sign(offsetFromMiddle.X);
        if (size.Y * 2 < size.X) return Math.Sign(offsetFromMiddle.Y);
        return 0;
    }
}
