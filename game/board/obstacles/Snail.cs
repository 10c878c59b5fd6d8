namespace Wemble.Board;

/// <summary>
/// A snail in its shell. The first hit makes it come out, and the second one collects it. It goes back in if the next move doesn't hit it.
/// </summary>
[Tile(RuntimeTileType.Snail)]
public sealed class Snail() : OpeningItem(cooldownFrames: 15)
{
    public override int BaseSortingLayer => 13;
    protected override string PuppetName => "snail";
    protected override bool ClosesAgain => true;

    // In the names of the animations, "Soft" is the snail outside its shell, and "Snail" is the closed shell.
    string IdleAnimation => IsOpen ? "Idle_Soft" : "Idle_Snail";

    protected override void ShowOpening()
    {
        Grid.PlaySound("SNAIL_OPEN");
        Puppet.Play("Snail_To_Soft", loop: false);
        Puppet.Queue(IdleAnimation, loop: true);
    }

    protected override void ShowClosing()
    {
        Grid.PlaySound("SNAIL_CLOSE");
        Puppet.Play("Soft_To_Snail", loop: false);
        Puppet.Queue(IdleAnimation, loop: true);
    }

    protected override IEnumerator<Wait> Leave()
    {
        SetCurrentCell(null);
        Grid.PlaySound("TAKE_OFF");
        return CountsForTarget ? CarryToTarget("Snail") : BurstAndWait("puff");
    }

    public override void OnFallingStart()
    {
        SortingOrder += 100;  // in front of the items that it passes
        Puppet.Play(IsOpen ? "Down_Soft_Fall" : "Down_Snail_Fall", loop: false);
    }

    public override void OnFallAnimationEnd()
    {
        UpdateSortingLayer();
        Puppet.Play(IsOpen ? "Down_Soft_End" : "Down_Snail_End", loop: false);
        Puppet.Queue(IdleAnimation, loop: true);
    }
}
