namespace Wemble.Board;

/// <summary>A pine cone. Only specials can clear it.</summary>
[Tile(RuntimeTileType.PineCone)]
public sealed class PineCone : CellContent
{
    public override int BaseSortingLayer => 50;

    protected override void Created()
    {
        base.Created();
        Content.Add(new Puppet("pine-cone"));
    }

    public override void PlayHitAudio() => Grid.PlaySound("PINE");

    public override void Hit(HitType type, MatchType colour)
    {
        bool canClearCone = type is HitType.SpecialItem or HitType.ForceToDestructItem;
        if (!canClearCone) return;
        Grid.PlaySound("PINE");
        Burst("pine-cone-burst");
        RemoveSelf();
    }
}
