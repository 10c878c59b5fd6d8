namespace Wemble.Board;

/// <summary>A jewel box: it shows its ring, and closes again when nobody takes it.</summary>
[Tile(RuntimeTileType.RingBox)]
public sealed class RingBox() : OpeningItem(cooldownFrames: 15)
{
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

    protected override IEnumerator<Wait> Leave()
    {
        Grid.PlaySound("RING_TARGET");
        if (CountsForTarget) return ThrowRing();
        SetCurrentCell(null);
        return BurstAndWait("ring-sparkle");
    }

    /// <summary>The box stays in its cell until the ring has jumped out.</summary>
    IEnumerator<Wait> ThrowRing()
    {
        bool isOut = false;
        var jump = Looks.Play("Out", loop: false).OnEvent(name => isOut |= name == "Out_Gold");
        Looks.Queue("Empty", loop: true);
        BringToFront(Looks.Length("Out"));
        yield return Wait.Until(() => isOut || jump.IsOver);

        SetCurrentCell(null);
        BurstAndHide("puff");
        var ring = new SceneObject("ring", Object) { Position = new(0, .3f, 0) };
        ring.Add(new Sprite { Picture = Run.Get<Pictures>().Of("ring") });
        yield return Wait.For(Flyer.CarryToTarget(Grid, ring, "Ring", ItemType, MatchType));
    }
}
