namespace Wemble.Board;

/// <summary>A clay pot in a crate of one to five layers. It flies to the target panel if it counts for a target.</summary>
[Tile(RuntimeTileType.CratePot, Pooled = 20)]
public sealed class PotCrate : CrateTile
{
    public override bool CanExitWithTarget => true;
    protected override string PictureName => "pot-crate";

    /// <summary>
    /// While the pot flies to the target panel, its cell still passes hits on to it. Ignore them, or the pot would break again.
    /// </summary>
    public override void Hit(HitType type, MatchType colour)
    {
        if (!IsMovingToTarget) base.Hit(type, colour);
    }

    public override void HitItem(bool canChangeTarget = true)
    {
        ShowPicture("broken");
        base.HitItem(canChangeTarget);
    }

    public override void PlayHitAudio()
    {
        base.PlayHitAudio();
        Grid.PlaySound("WOOD_BOX");  // once more, for the pot
    }

    public override void PlayHitAnimation()
    {
        base.PlayHitAnimation();
        Grid.Visuals.PlayEffect("pot-shards", Object.Position);
    }
}
