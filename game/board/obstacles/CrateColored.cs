using Wemble.Level;

namespace Wemble.Board;

/// <summary>A painted crate. It breaks if a group of its colour is cleared beside it, or if a special hits it.</summary>
[Tile(RuntimeTileType.CrateColored, Pooled = 20)]
public sealed class CrateColored : CellContent
{
    HitCooldown cooldown = new(frames: 20);
    Sprite crate = null!;

    public override bool CanFall => false;

    protected override void Created()
    {
        base.Created();
        crate = AddPicture("crate-yellow");
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        MatchType = info.TileColor;
        crate.Picture = Run.Get<Foundation.SpriteContainer>().GetSpriteByType(ItemType, MatchType);
    }

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (!cooldown.TryStart(Clock) || !BreaksFrom(type, colour)) return;
        Grid.PlaySound("WOOD_BOX");
        Burst($"crate-breaks{MatchType.ColourSuffix()}");
        RemoveSelf();
    }

    bool BreaksFrom(HitType type, MatchType colour) =>
        type is HitType.SpecialItem or HitType.ForceToDestructItem || (type == HitType.NeighbourItem && colour == MatchType);

    public override void DestroyWithDelay() => ReturnToPoolWhenHidden();
}
