namespace Wemble.Board;

/// <summary>Peeps out when something happens beside it, and goes back in when it is left alone.</summary>
[Tile(RuntimeTileType.Snail)]
public sealed class Snail() : OpeningItem(cooldownFrames: 15)
{
    public override int BaseSortingLayer => 13;
    protected override string PuppetName => "snail";
    protected override bool ClosesAgain => true;
    string Idle => IsOpen ? "Idle_Soft" : "Idle_Snail";

    protected override void ShowOpening()
    {
        Grid.PlaySound("SNAIL_OPEN");
        Looks.Play("Snail_To_Soft", loop: false);
        Looks.Queue(Idle, loop: true);
    }

    protected override void ShowClosing()
    {
        Grid.PlaySound("SNAIL_CLOSE");
        Looks.Play("Soft_To_Snail", loop: false);
        Looks.Queue(Idle, loop: true);
    }

    protected override IEnumerator<Wait> Leave()
    {
        SetCurrentCell(null);
        Grid.PlaySound("TAKE_OFF");
        return CountsForTarget ? CarryToTarget("Snail") : BurstAndWait("puff");
    }

    public override void OnFallingStart() => Looks.Play(IsOpen ? "Down_Soft_Fall" : "Down_Snail_Fall", loop: false);

    public override void OnFallAnimationEnd()
    {
        Looks.Play(IsOpen ? "Down_Soft_End" : "Down_Snail_End", loop: false);
        Looks.Queue(Idle, loop: true);
    }
}
