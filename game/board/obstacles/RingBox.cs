using Wemble.Host;

namespace Wemble.Board;

/// <summary>A jewel box: it shows its ring, and closes again when nobody takes it.</summary>
[Tile(RuntimeTileType.RingBox)]
public sealed class RingBox() : OpeningItem(windowFrames: 15)
{
    public override ItemType ItemType => ItemType.RingBox;
    public override bool CanFall => false;
    public override int BaseSortingLayer => 13;
    protected override string PuppetName => "ring-box";
    protected override bool ClosesAgain => true;

    protected override void ShowOpening()
    {
        Grid.PlaySound("RING_OPEN");
        Looks.Play("Opening", loop: false);
        Looks.Queue("Open", loop: true);
    }

    protected override void ShowClosing()
    {
        Grid.PlaySound("RING_CLOSE");
        Looks.Play("Closing", loop: false);
        Looks.Queue("Close", loop: true);
    }

    /// <summary>The box stays in its cell until the ring has jumped out.</summary>
    protected override IEnumerator<Wait> Collect()
    {
        using var decision = Grid.LevelManager.WinLocker.Hold(this);
        Grid.PlaySound("RING_TARGET");
        if (Grid.Targets.CanAcceptAsTarget(ItemType, MatchType))
        {
            bool isOut = false;
            var jump = Looks.Play("Out", loop: false);
            jump.OnEvent(name => isOut |= name == "Out_Gold");
            Looks.Queue("Empty", loop: true);
            yield return Wait.Until(() => isOut || jump.IsOver);
            Looks.On = false;
            AddPicture("ring", order: 1);
        }
        Grid.Looks.Throw("ring-sparkle", Object.Position);
        SetCurrentCell(null);
        yield return Wait.For(LeaveForTarget());
    }
}
