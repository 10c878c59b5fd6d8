namespace Wemble.Board;

/// <summary>A balloon without a colour. It pops if any group is cleared beside it, or if a special hits it.</summary>
[Tile(RuntimeTileType.Balloon, Pooled = 30)]
public sealed class Balloon : CellContent
{
    HitCooldown cooldown = new(frames: 10);

    /// <summary>False while a pump's balloon is still flying to its cell.</summary>
    public override bool CanFall => !IsReserved;

    protected override void Created()
    {
        base.Created();
        Content.Add(new Puppet("balloon"));
    }

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (!TryAcceptHit(type)) return;
        Grid.PlaySound("BADKONAK");
        Burst("balloon-pop");
        RemoveSelf();
    }

    /// <summary>Starts the cooldown and says whether the hit pops the balloon.</summary>
    bool TryAcceptHit(HitType type)
    {
        if (type == HitType.ForceToDestructItem) return true;
        if (!cooldown.TryStart(Clock)) return false;
        if (IsReserved) return false;  // the pump's balloon is still flying to its cell
        return type is HitType.NeighbourItem or HitType.SpecialItem;
    }

    public override void DestroyWithDelay() => ReturnToPoolWhenHidden();
}
