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
        Begin(FlareUpAgainAndAgain());
    }

    /// <summary>Lets the flame of the open stove blaze up from time to time.</summary>
    IEnumerator<Wait> FlareUpAgainAndAgain()
    {
        yield return Wait.Seconds(Puppet.Length("Open") + 2 + Run.VisualRandom.NextDouble());
        while (!IsLeaving)
        {
            Puppet.Play("Idle_open", loop: false, track: 1);
            Puppet.Queue("Idle", loop: true, track: 1);
            yield return Wait.Seconds(3);
        }
    }

    protected override IEnumerator<Wait> Leave()
    {
        if (!IsOpen) SetOpen(true);
        SetCurrentCell(null);
        Grid.PlaySound("TAKE_OFF");
        if (!CountsForTarget) return BurstAndWait("puff");
        Puppet.Play("Idle", loop: true, track: 1);
        return CarryToTarget("Gaz");
    }
}
