using Wemble.Level;

namespace Wemble.Board;

/// <summary>Pops from a clear of its own colour.</summary>
[Tile(RuntimeTileType.BallonColored)]
public sealed class BallonColored : CellContent
{
    HitCooldown cooldown = new(frames: 20);
    Puppet balloon = null!;

    protected override void Created()
    {
        base.Created();
        balloon = Content.Add(new Puppet("balloon"));
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        MatchType = info.TileColor;
        balloon.Skin = MatchType.ColourName();
    }

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (type != HitType.ForceToDestructItem && (!cooldown.TryStart(Clock) || !Pops(type, colour))) return;
        Grid.PlaySound("BADKONAK");
        Burst($"balloon-pop{MatchType.ColourSuffix()}");
        RemoveSelf(canChangeTarget: true);
    }

    bool Pops(HitType type, MatchType colour) => type == HitType.SpecialItem || (type == HitType.NeighbourItem && colour == MatchType);
}
