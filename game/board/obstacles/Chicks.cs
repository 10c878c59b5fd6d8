using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// Chicks in their eggs. The first clear beside them hatches them, and they get the colour of this clear. Then only a clear of this colour
/// or a special collects them.
/// </summary>
[Tile(RuntimeTileType.Chicks)]
public sealed class Chicks() : OpeningItem(cooldownFrames: 10)
{
    MatchType colour = MatchType.None;

    public override bool CanBeTapped => true;
    protected override string PuppetName => "chicks";
    protected override bool SpecialsIgnoreCooldown => false;

    /// <summary>If the level gives a colour, the chicks have hatched already.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        if (info.TileColor == MatchType.None) return;
        colour = info.TileColor;
        IsOpen = true;
        Puppet.Skin = colour.ColourName();
        Puppet.Play("Idle", loop: true, track: 1);
    }

    public override void ExtractRecent() => IgnoreHitsOfThisMove();

    protected override void OnAcceptedHit(HitType type, MatchType hitColour)
    {
        bool isSpecial = type == HitType.SpecialItem;
        if (!IsOpen)
        {
            // The chicks get the colour of the tiles that were cleared beside them. If a special hatches them, the colour is random.
            bool needsRandomColour = isSpecial || hitColour == MatchType.None;
            Hatch(needsRandomColour ? DrawRandomColour() : hitColour);
            return;
        }
        if (isSpecial || hitColour == colour) CollectOnce();
    }

    void Hatch(MatchType newColour)
    {
        colour = newColour;
        SetOpen(true);
    }

    protected override void ShowOpening()
    {
        Grid.PlaySound("CHICK_BIRTH");
        Grid.Visuals.PlayEffect("shell", Object.Position);
        Puppet.Skin = colour.ColourName();
        Puppet.Play("In", loop: false, track: 1);
        Puppet.Queue("Idle", loop: true, track: 1);
    }

    protected override IEnumerator<Wait> Leave()
    {
        if (!IsOpen) Hatch(DrawRandomColour());
        SetCurrentCell(null);
        if (!CountsForTarget) return BurstAndWait("feathers");
        Grid.PlaySound("CHICK_FLY");
        Puppet.Rate = 1 + .2 * Run.VisualRandom.NextDouble();  // not all flap their wings at the same speed
        Puppet.Play("Out", loop: true, track: 1);
        return CarryToTarget("Chicks");
    }

    MatchType DrawRandomColour() => Grid.LevelBuilder.GenerateRandomSolidColorCellInfo().TileColor;
}
