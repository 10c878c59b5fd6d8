namespace Wemble.Board;

/// <summary>A watermelon. Nothing can clear it. The player must bring it down to an exit.</summary>
[Tile(RuntimeTileType.Watermelon, Pooled = 6)]
public sealed class Watermelon : CellContent
{
    Puppet melon = null!;

    public override bool CanExitInFloor => true;
    public override bool BoosterTrowelCanBeUsed => false;
    public override void UpdateSortingLayer() => SortingOrder = 50 - Y;

    protected override void Created()
    {
        base.Created();
        melon = Content.Add(new Puppet("watermelon"));
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (type == HitType.ReachExitPoint) RemoveSelf();
    }

    public override void OnFallAnimationEnd()
    {
        Grid.PlaySound("WATERMELON");
        melon.Play("Move", loop: false);
        melon.Queue("Idle", loop: true);
    }
}
