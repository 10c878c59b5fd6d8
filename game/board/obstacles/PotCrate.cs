namespace Wemble.Board;

/// <summary>A clay pot packed in slats. What counts flies to the panel.</summary>
[Tile(RuntimeTileType.CratePot, Pooled = 20)]
public sealed class PotCrate : CrateTile
{
    public override bool CanExitWithTarget => true;
    protected override string PictureName => "pot-crate";

    /// <summary>Its cell knows it until it has arrived: what hits there meanwhile does not break it again.</summary>
    public override void Hit(HitType type, MatchType colour)
    {
        if (!IsMovingToTarget) base.Hit(type, colour);
    }

    public override void HitItem(bool canChangeTarget)
    {
        ShowPicture("broken");
        base.HitItem(canChangeTarget);
    }

    public override void PlayHitAudio()
    {
        base.PlayHitAudio();
        Grid.PlaySound("WOOD_BOX");
    }

    public override void PlayHitAnimation()
    {
        base.PlayHitAnimation();
        Grid.Visuals.PlayEffect("pot-shards", Object.Position);
    }
}
