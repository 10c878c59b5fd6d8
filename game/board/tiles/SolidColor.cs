using Wemble.Level;

namespace Wemble.Board;

/// <summary>A coloured tile. A tap clears touching tiles of the same colour together, and this also hits the items beside them.</summary>
[Tile(RuntimeTileType.SolidColor, Pooled = 130)]
public sealed class SolidColor : CellContent
{
    bool isColourFixed;

    /// <summary>Whether the tile carries currency of a running event. The player gets it when the tile is cleared.</summary>
    public bool HasCurrencyTag { get; private set; }

    /// <summary>The picture of that currency, which is shown in the tile's corner.</summary>
    public Picture? CurrencyTag { get; private set; }

    /// <summary>The special that the tile's group would leave, which is shown on the tile. None if it would leave nothing.</summary>
    public ItemType GroupSpecial { get; private set; }

    protected override void Created()
    {
        base.Created();
        Content.Add(new TileLook(this));
    }

    public override void OnItemCreated()
    {
        base.OnItemCreated();
        GroupSpecial = ItemType.None;
        isColourFixed = false;
        SetHasCurrencyTag(false);
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        SetColor(info.TileColor);
        isColourFixed = !info.GotRandomColour;
    }

    public void SetColor(MatchType colour) => MatchType = colour;

    public void SetHasCurrencyTag(bool value, Picture? picture = null)
    {
        HasCurrencyTag = value;
        CurrencyTag = picture;
    }

    public void ShowGroupSpecial(ItemType special) => GroupSpecial = special;

    public static ItemType GetItemTypeFromColor(MatchType colour) =>
        colour is >= MatchType.Yellow and <= MatchType.Orange ? ItemType.SolidColorYellow + (int)colour : ItemType.None;

    public override ItemType ItemType => GetItemTypeFromColor(MatchType);
    public override bool CanShuffle => true;
    public override bool CanBeTapped => true;
    public override bool CanBeMatch => !IsMovingToTarget;
    public override bool CanExitWithTarget => true;
    public override bool CanBeCapturedByJelly => true;
    public override bool CanReplacedByLevelBooster => true;
    public override bool IsDefinedInPreLevelDesign => isColourFixed;

    public override void Hit(HitType type, MatchType colour)
    {
        switch (type)
        {
            case HitType.UserMatchChain:
                HitNeighbours();
                bool isStillThere = CurrentCell != null;  // hitting a neighbour can clear this tile too
                if (isStillThere) HitItem();
                break;
            case HitType.SpecialItem or HitType.SingleItemClick or HitType.ForceToDestructItem:
                HitItem();
                break;
        }
    }

    void HitNeighbours()
    {
        if (CurrentCell == null) return;
        foreach (var cell in CurrentCell.GetNeighbours()) cell.Hit(HitType.NeighbourItem, MatchType);
    }

    protected override void PrepareForFlight()
    {
        ShowGroupSpecial(ItemType.None);
        base.PrepareForFlight();
    }

    /// <summary>
    /// Whether the tile's group is turning into a special. Its tiles have flown together then, and don't swell before they disappear.
    /// </summary>
    bool IsGathered => CurrentCell is { IsReservedToChange: true };

    public override void PlayHitAnimation()
    {
        if (!IsMovingToTarget) Grid.Visuals.ShowTileHit(this);
    }

    public override void Disappear()
    {
        bool hasFlownAway = IsLeaving;
        if (!hasFlownAway && !IsGathered) Grid.Visuals.ShowTilePop(this);
        base.Disappear();
    }

    public override void DestroyWithDelay()
    {
        SetHasCurrencyTag(false);
        Grid.ObjectPool.Recycle(Object);  // at once, because TilePops draws how the tile disappears
    }
}
