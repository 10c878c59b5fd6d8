namespace Wemble.Board;

/// <summary>Pops from any clear beside it.</summary>
[Tile(RuntimeTileType.Balloon, Pooled = 30)]
public sealed class Balloon : CellContent
{
    HitWindow window = new(frames: 10);

    /// <summary>One that a pump still delivers stays put.</summary>
    public override bool CanFall => !IsReserved;

    protected override void Created()
    {
        base.Created();
        Content.Add(new Puppet("balloon"));
    }

    public override void ExtractRecent() => window.Close(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (type != HitType.ForceToDestructItem && (!window.Opens(Clock) || IsReserved || type is not (HitType.NeighbourItem or HitType.SpecialItem))) return;
        Grid.PlaySound("BADKONAK");
        Burst("balloon-pop");
        RemoveSelf(canChangeTarget: true);
    }

    public override void DestroyWithDelay() => RecycleWhenGone();
}
