namespace Wemble.Board;

/// <summary>A melon of two by two cells: both of its columns must be free before it falls.</summary>
[Tile(RuntimeTileType.WatermelonGiant)]
public sealed class WatermelonGiant : BigItem
{
    Puppet melon = null!;

    public override bool CanExitInFloor => true;
    public override bool BoosterTrowelCanBeUsed => false;

    /// <summary>Its own column is judged like any item's.</summary>
    public override bool CanFall => IsRightColumnFree && HasRoomBelow;

    bool IsRightColumnFree =>
        PartAt(0).CurrentCell is not { IsExist: true } right || right.FirstExistingBottomCell is { HasContent: false, CanItemFallInside: true };

    /// <summary>Beyond a hole or a portal it lands elsewhere than its right column leads.</summary>
    bool HasRoomBelow =>
        CurrentCell?.FirstExistingBottomCell is not { } below || !OtherCells.Any(part => HoldsAnother(Grid.GetCellAt(below.X + part.X, below.Y + part.Y)));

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
