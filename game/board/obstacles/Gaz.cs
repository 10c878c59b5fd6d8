namespace Wemble.Board;

/// <summary>A camping stove: open it, then take it.</summary>
[Tile(RuntimeTileType.Gaz)]
public sealed class Gaz() : OpeningItem(cooldownFrames: 10)
{
    public override bool CanFall => !IsOpen;
    protected override string PuppetName => "gas-bottle";
    protected override bool SpecialsAlwaysCount => false;

    protected override void ShowOpening()
    {
        Grid.PlaySound("GAZ");
        Looks.Play("Open", loop: false, track: 1);
        Looks.Queue("Idle_open", loop: false, track: 1);
        Looks.Queue("Idle", loop: true, track: 1);
    }

    protected override IEnumerator<Wait> Leave()
    {
        if (!IsOpen) Turn(open: true);
        SetCurrentCell(null);
        Grid.PlaySound("TAKE_OFF");
        return CountsForTarget ? CarryToTarget("Gaz") : BurstAndWait("puff");
    }
}
