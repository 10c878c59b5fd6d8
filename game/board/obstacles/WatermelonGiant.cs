namespace Wemble.Board;

/// <summary>
/// A watermelon that covers two by two cells. Nothing can clear it. The player must bring it down to an exit. It only falls if there is
/// room below both of its columns.
/// </summary>
[Tile(RuntimeTileType.WatermelonGiant)]
public sealed class WatermelonGiant : BigItem
{
    Puppet melon = null!;

    public override bool CanExitInFloor => true;
    public override bool BoosterTrowelCanBeUsed => false;

    /// <summary>The fall manager checks the left column itself, as it does for every item. The other cells are checked here.</summary>
    public override bool CanFall => IsRightColumnFree && IsLandingPlaceFree;

    bool IsRightColumnFree
    {
        get
        {
            var lowerRightCell = PartAt(0).CurrentCell;
            if (lowerRightCell is not { IsExist: true }) return true;
            return lowerRightCell.FirstExistingBottomCell is { HasContent: false, CanItemFallInside: true };
        }
    }

    /// <summary>
    /// Whether all cells that the melon will cover after the fall are free. Its left half may fall across a hole or through a portal. Then
    /// its right half lands beside it, and not where items of the right column would land.
    /// </summary>
    bool IsLandingPlaceFree
    {
        get
        {
            var landingCell = CurrentCell?.FirstExistingBottomCell;
            if (landingCell == null) return true;
            return !OtherCells.Any(offset => HasOtherItem(Grid.GetCellAt(landingCell.X + offset.X, landingCell.Y + offset.Y)));
        }
    }

    protected override void Created()
    {
        base.Created();
        melon = Content.Add(new Puppet("watermelon-giant"));
    }

    public override void Hit(HitType type, MatchType colour) { }

    public override void OnFallAnimationEnd()
    {
        Grid.PlaySound("WATERMELON_BIG");
        melon.Play("Move", loop: false);
        melon.Queue("Idle", loop: true);
    }
}
