namespace Wemble.Board;

/// <summary>A camping stove. The first hit opens it, and the second one collects it.</summary>
[Tile(RuntimeTileType.Gaz)]
public sealed class Gaz() : OpeningItem(cooldownFrames: 10)
{
    public override bool CanFall => !IsOpen;
    protected override string PuppetName => "gas-bottle";
    protected override bool SpecialsIgnoreCooldown => false;

    protected override void ShowOpening()
    {
        Grid.PlaySound("GAZ");
        Puppet.Play("Open", loop: false, track: 1);
        Puppet.Queue("Idle_open", loop: false, track: 1);
        Puppet.Queue("Idle", loop: true, track: 1);
    }

    protected override IEnumerator<Wait> Leave()
    {
        if (!IsOpen) SetOpen(true);
        SetCurrentCell(null);
        Grid.PlaySound("TAKE_OFF");
        return CountsForTarget ? CarryToTarget("Gaz") : BurstAndWait("puff");
    }
}
