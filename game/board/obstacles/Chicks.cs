using Wemble.Level;

namespace Wemble.Board;

/// <summary>The clear that hatches them gives them their colour; from then on only that colour, or a special, takes them.</summary>
[Tile(RuntimeTileType.Chicks)]
public sealed class Chicks() : OpeningItem(windowFrames: 10)
{
    MatchType colour = MatchType.None;

    public override bool CanBeTapped => true;
    protected override string PuppetName => "chicks";
    protected override bool SpecialsAlwaysCount => false;

    /// <summary>With a colour from the level they have hatched long ago.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        if (info.TileColor == MatchType.None) return;
        (colour, IsOpen, Looks.Skin) = (info.TileColor, true, info.TileColor.Word());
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
        Grid.Looks.Throw("shell", Object.Position);
        Looks.Skin = colour.Word();
        Looks.Play("In", loop: false, track: 1);
        Looks.Queue("Idle", loop: true, track: 1);
    }

    protected override IEnumerator<Wait> Leave()
    {
        if (!IsOpen) Hatch(RandomColour());
        SetCurrentCell(null);
        Grid.PlaySound("CHICK_FLY");
        Looks.Play("Out", loop: true, track: 1);
        return IsWanted ? RideToTarget("Chicks") : GoUp("feathers");
    }

    MatchType RandomColour() => Grid.LevelBuilder.GenerateRandomSolidColorCellInfo().TileColor;
}
