namespace Wemble.Board;

/// <summary>Pops from any clear beside it.</summary>
[Tile(RuntimeTileType.Balloon, Pooled = 30)]
public sealed class Balloon : CellContent
{
    HitCooldown cooldown = new(frames: 10);

    /// <summary>One that a pump still delivers stays put.</summary>
    public override bool CanFall => !IsReserved;

    protected override void Created()
    {
        base.Created();
        Content.Add(new Puppet("balloon"));
    }

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (type != HitType.ForceToDestructItem && (!cooldown.TryStart(Clock) || IsReserved || type is not (HitType.NeighbourItem or HitType.SpecialItem))) return;
        Grid.PlaySound("BADKONAK");
        Burst("balloon-pop");
        RemoveSelf(canChangeTarget: true);
    }

    public override void DestroyWithDelay() => ReturnToPoolWhenHidden();
}
