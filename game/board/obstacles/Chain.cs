using Wemble.Level;

namespace Wemble.Board;

/// <summary>Locks an item in its cell until a fitting clear beside it opens the padlock.</summary>
[Tile(RuntimeTileType.Chain)]
public sealed class Chain : CellContent, ICover
{
    HitCooldown cooldown = new(frames: 10);
    Puppet chain = null!;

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
        if (type is HitType.SpecialItem or HitType.ForceToDestructItem || (type == HitType.NeighbourItem && Fits(colour))) Break();
    }

    /// <summary>What has a colour is freed by that colour only.</summary>
    bool Fits(MatchType colour) => SubItem == null || !HasColour(SubItem.ItemType) || SubItem.MatchType == colour;

    static bool HasColour(ItemType type) => CoreTypeHelper.IsSolidColorType(type) || type is ItemType.ColoredBalloon or ItemType.ColoredCrate;

    void Break()
    {
        Grid.PlaySound("CHAIN_ELIMINATION");
        Burst("chain-breaks");
        if (CurrentCell is { } cell && SubItem is { IsRecycled: false } item)  // a bottle fills and goes off under its chain
        {
            SubItem = null;
            Grid.ExtractSubItem(cell, item);
        }
        HitItem(canChangeTarget: true);
    }

    public override void DoSingleClick()
    {
        Grid.PlaySound("CHAIN_IDLE");
        chain.Play("Tuch", loop: false);
        chain.Queue("Idle", loop: false);
    }
}
