namespace Wemble.Board;

/// <summary>
/// A jewel box. The first hit opens it, and the second one collects its ring. It closes again if the next move doesn't hit it.
/// </summary>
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
        Puppet.Play("Opening", loop: false);
        Puppet.Queue("Open", loop: true);
    }

    protected override void ShowClosing()
    {
        Grid.PlaySound("RING_CLOSE");
        Puppet.Play("Closing", loop: false);
        Puppet.Queue("Close", loop: true);
    }

    protected override IEnumerator<Wait> Leave()
    {
        Grid.PlaySound("RING_TARGET");
        if (CountsForTarget) return ThrowRing();
        SetCurrentCell(null);
        return BurstAndWait("ring-sparkle");
    }

    IEnumerator<Wait> ThrowRing()
    {
        // The box stays in its cell until the animation says that the ring has jumped out.
        bool isRingOut = false;
        var jump = Puppet.Play("Out", loop: false).OnEvent(name =>
        {
            if (name == "Out_Gold") isRingOut = true;
        });
        Puppet.Queue("Empty", loop: true);
        BringToFront(seconds: Puppet.Length("Out"));
        yield return Wait.Until(() => isRingOut || jump.IsOver);

        SetCurrentCell(null);
        BurstAndShrinkAway("puff");  // shrinks the picture of the box, but not the ring
        var ring = new SceneObject("ring", Object) { Position = new(0, .3f, 0) };
        ring.Add(new Sprite { Picture = Run.Get<Pictures>().Of("ring") });
        yield return Wait.For(Flyer.CarryToTarget(Grid, ring, "Ring", ItemType, MatchType));
    }
}
