using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// A chain that locks an item in its cell. It breaks from a special, or from a clear beside it that fits the item's colour.
/// </summary>
[Tile(RuntimeTileType.Chain)]
public sealed class Chain : CellContent, ICover
{
    HitCooldown cooldown = new(frames: 10);
    Puppet chain = null!;

    /// <summary>The item under the chain. Null after the chain has broken.</summary>
    public CellContent? SubItem { get; private set; }
    public override bool CanFall => false;
    public override void UpdateSortingLayer() => SortingOrder = 81 - Y;

    protected override void Created()
    {
        base.Created();
        chain = Content.Add(new Puppet("chain-cover"));
    }

    public void SetSubItem(CellContent item) => SubItem = item;

    public override void Hit(HitType type, MatchType colour)
    {
        if (!cooldown.TryStart(Clock)) return;
        bool breaks = type is HitType.SpecialItem or HitType.ForceToDestructItem || (type == HitType.NeighbourItem && FitsItem(colour));
        if (breaks) Break();
    }

    /// <summary>If the item under the chain has a colour, only a clear of this colour breaks the chain. Otherwise any clear does.</summary>
    bool FitsItem(MatchType colour) => SubItem == null || !HasColour(SubItem.ItemType) || SubItem.MatchType == colour;

    static bool HasColour(ItemType type) =>
        CoreTypeHelper.IsSolidColorType(type) || type is ItemType.ColoredBalloon or ItemType.ColoredCrate;

    void Break()
    {
        Grid.PlaySound("CHAIN_ELIMINATION");
        Burst("chain-breaks");
        var cell = CurrentCell;
        // The item may have left already: a bottle can be filled and leave while it is under its chain.
        if (cell != null && SubItem is { IsLeaving: false } item)
        {
            SubItem = null;
            Grid.ExtractSubItem(cell, item);
        }
        HitItem();  // this hits the chain itself, and removes it
    }

    public override void DoSingleClick()
    {
        Grid.PlaySound("CHAIN_IDLE");
        chain.Play("Tuch", loop: false);
        chain.Queue("Idle", loop: false);
    }
}
