using Wemble.Level;

namespace Wemble.Board;

/// <summary>The clear that hatches them gives them their colour; from then on only that colour, or a special, takes them.</summary>
[Tile(RuntimeTileType.Chicks)]
public sealed class Chicks() : OpeningItem(cooldownFrames: 10)
{
    MatchType colour = MatchType.None;

    public override bool CanBeTapped => true;
    protected override string PuppetName => "chicks";
    protected override bool SpecialsAlwaysCount => false;

    /// <summary>With a colour from the level they have hatched long ago.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        if (info.TileColor == MatchType.None) return;
        (colour, IsOpen, Looks.Skin) = (info.TileColor, true, info.TileColor.ColourName());
        Looks.Play("Idle", loop: true, track: 1);
    }

    protected override void TakeHit(HitType type, MatchType hitColour)
    {
        bool isSpecial = type == HitType.SpecialItem;
        if (!IsOpen) Hatch(isSpecial || hitColour == MatchType.None ? RandomColour() : hitColour);
        else if (isSpecial || hitColour == colour) CollectOnce();
    }

    void Hatch(MatchType newColour)
    {
        colour = newColour;
        Turn(open: true);
    }

    protected override void ShowOpening()
    {
        Grid.PlaySound("CHICK_BIRTH");
        Grid.Visuals.PlayEffect("shell", Object.Position);
        Looks.Skin = colour.ColourName();
        Looks.Play("In", loop: false, track: 1);
        Looks.Queue("Idle", loop: true, track: 1);
    }

    protected override IEnumerator<Wait> Leave()
    {
        if (!IsOpen) Hatch(RandomColour());
        SetCurrentCell(null);
        Grid.PlaySound("CHICK_FLY");
        Looks.Play("Out", loop: true, track: 1);
        return CountsForTarget ? CarryToTarget("Chicks") : BurstAndWait("feathers");
    }

    MatchType RandomColour() => Grid.LevelBuilder.GenerateRandomSolidColorCellInfo().TileColor;
}
