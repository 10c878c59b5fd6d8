namespace Wemble.Board;

/// <summary>A clay pot packed in slats. What counts flies to the panel.</summary>
[Tile(RuntimeTileType.CratePot, Pooled = 20)]
public sealed class PotCrate : CrateTile
{
    public override ItemType ItemType => ItemType.PotCrate;
    public override bool CanExitWithTarget => true;
    protected override string PictureName => "pot-crate";

    public override void HitItem(bool canChangeTarget)
    {
        ShowPicture("broken");
        base.HitItem(canChangeTarget);
    }

    public override void PlayHitAnimation()
    {
        base.PlayHitAnimation();
        Grid.Looks.Throw("pot-shards", Object.Position);
    }
}
