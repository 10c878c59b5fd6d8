namespace Wemble.Board;

/// <summary>A spider web. Only specials can tear it.</summary>
[Tile(RuntimeTileType.SpiderWeb)]
public sealed class SpiderWeb : CellContent
{
    const double FallSeconds = 1.25;
    const int TornOrderOffset = 50;  // draws the torn web over the items that fall into its cell
    Puppet web = null!;
    bool isTorn;

    public override bool CanFall => false;
    public override int BaseSortingLayer => 50;

    protected override void Created()
    {
        base.Created();
        web = Content.Add(new Puppet("spider-web"));
        web.Play("Idle", loop: false);
        web.QueueWithDelay("Lock", delay: 1, loop: false);
        web.Queue("Idle", loop: true);
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (isTorn) return;
        if (type is HitType.SpecialItem or HitType.ForceToDestructItem) Begin(Tear());
    }

    IEnumerator<Wait> Tear()
    {
        isTorn = true;
        Grid.PlaySound("SPIDERWEB");
        Grid.Visuals.PlayEffect("web-tears", Object.Position);
        SortingOrder += TornOrderOffset;
        web.Play("Broken", loop: false);
        SetCurrentCell(null);
        Grid.CountTarget(ItemType, MatchType);
        yield return Wait.Seconds(FallSeconds);
        RemoveAfterAnimation();
    }
}
