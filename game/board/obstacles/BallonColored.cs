using Wemble.Level;

namespace Wemble.Board;

/// <summary>A coloured balloon. It pops if a group of its colour is cleared beside it, or if a special hits it.</summary>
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

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (!TryAcceptHit(type, colour)) return;
        Grid.PlaySound("BADKONAK");
        Burst($"balloon-pop{MatchType.ColourSuffix()}");
        RemoveSelf();
    }

    /// <summary>Starts the cooldown and says whether the hit pops the balloon.</summary>
    bool TryAcceptHit(HitType type, MatchType colour)
    {
        if (type == HitType.ForceToDestructItem) return true;
        if (!cooldown.TryStart(Clock)) return false;
        return type == HitType.SpecialItem || (type == HitType.NeighbourItem && colour == MatchType);
    }
}
