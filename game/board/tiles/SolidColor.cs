using Wemble.Level;

namespace Wemble.Board;

/// <summary>The coloured tile. Touching ones of a colour are cleared together and wear down what lies next to them.</summary>
[Tile(RuntimeTileType.SolidColor, Pooled = 130)]
public sealed class SolidColor : CellContent
{
    bool isDesigned;

    /// <summary>It carries a piece of the running event.</summary>
    public bool HasCurrencyTag { get; private set; }

    /// <summary>That piece, as it is seen in its corner.</summary>
    public Picture? CurrencyTag { get; private set; }

    /// <summary>The special that its group would leave; None for a plain face.</summary>
    public ItemType Mark { get; private set; }

    protected override void Created()
    {
        base.Created();
        Content.Add(new TileLook(this));
    }

    public override void OnItemCreated()
    {
        base.OnItemCreated();
        Mark = ItemType.None;
        isDesigned = false;
        SetHasCurrencyTag(false);
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        SetColor(info.TileColor);
        isDesigned = !info.IsColourDrawn;
    }

    public void SetColor(MatchType colour) => MatchType = colour;

    public void SetHasCurrencyTag(bool value, Picture? picture = null) => (HasCurrencyTag, CurrencyTag) = (value, picture);
    public void ShowMark(ItemType special) => Mark = special;

    public static ItemType GetItemTypeFromColor(MatchType colour) =>
        colour is >= MatchType.Yellow and <= MatchType.Orange ? ItemType.SolidColorYellow + (int)colour : ItemType.None;

    public override ItemType ItemType => GetItemTypeFromColor(MatchType);
    public override bool CanShuffle => true;
    public override bool CanBeTapped => true;
    public override bool CanBeMatch => !IsMovingToTarget;
    public override bool CanExitWithTarget => true;
    public override bool CanBeCapturedByJelly => true;
    public override bool CanReplacedByLevelBooster => true;
    public override bool IsDefinedInPreLevelDesign => isDesigned;

    public override void Hit(HitType type, MatchType colour)
    {
        switch (type)
        {
            case HitType.UserMatchChain:
                HitNeighbours();
                if (CurrentCell != null) HitItem(canChangeTarget: true);  // else it freed a large item, which took its cell
                break;
            case HitType.SpecialItem or HitType.SingleItemClick or HitType.ForceToDestructItem:
                HitItem(canChangeTarget: true);
                break;
        }
    }

    void HitNeighbours()
    {
        if (CurrentCell == null) return;
        foreach (var cell in CurrentCell.GetNeighbours()) cell.Hit(HitType.NeighbourItem, MatchType);
    }

    protected override void TakeOff()
    {
        ShowMark(ItemType.None);
        base.TakeOff();
    }

    /// <summary>Gathered tiles melt into their special: they don't pop.</summary>
    bool IsGathered => CurrentCell is { IsReservedToChange: true };

    public override void PlayHitAnimation()
    {
        if (!IsGathered && !IsMovingToTarget) Grid.Visuals.TileHit(this);
    }

    public override void OnBeforeItemRemoved()
    {
        if (!IsRecycled && !IsGathered) Grid.Visuals.TileGone(this);  // else it flew away
        base.OnBeforeItemRemoved();
    }

    public override void DestroyWithDelay()
    {
        SetHasCurrencyTag(false);
        Grid.ObjectPool.Recycle(Object);
    }
}
