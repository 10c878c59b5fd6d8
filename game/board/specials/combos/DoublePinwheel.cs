namespace Wemble.Board;

/// <summary>The combo of two pinwheels. It clears the whole board, ring by ring from its own cell.</summary>
[Tile(RuntimeTileType.DoubleDisco)]
public sealed class DoublePinwheel : SpecialItem, ICombo
{
    const double SpinSeconds = 1.5, BloomSeconds = .1, RingSeconds = .07;
    const int RingCount = 12;  // enough to reach all cells of the largest board from any corner

    protected override string PuppetName => "double-pinwheel";
    public override ItemType ItemType => ItemType.DoubleDiscoBall;
    public override int BaseSortingLayer => 160;

    public void Launch(ChainInfo chain) => Fire();

    public override void Hit(HitType type, MatchType colour)
    {
        if (type is HitType.SpecialItem or HitType.SingleItemClick) Fire();
    }

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        Grid.PlaySound("DOUBLE_RAINBOW");
        using var levelEndLock = HoldBackLevelEnd();
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);
        Puppet.Play("Action", loop: false);
        using (Spotlight.Around(this, darkness: .4f, radius: 4)) yield return Wait.Seconds(SpinSeconds);
        Puppet.On = false;
        Grid.Visuals.PlayEffectInFront("double-pinwheel-bloom", Object.Position);
        yield return Wait.Seconds(BloomSeconds);
        for (int radius = 1; radius <= RingCount; radius++)
        {
            HitRing(radius);
            yield return Wait.Seconds(RingSeconds);
        }
        yield return Wait.Seconds(BloomSeconds);
        HitItem();  // removes this combo
    }

    /// <summary>Hits the four sides of a square around this combo. The corners belong to two sides, so they are hit twice.</summary>
    void HitRing(int radius)
    {
        for (int x = X - radius; x <= X + radius; x++)
        {
            Grid.GetCellAt(x, Y - radius)?.Hit(HitType.SpecialItem);
            Grid.GetCellAt(x, Y + radius)?.Hit(HitType.SpecialItem);
        }
        for (int y = Y - radius; y <= Y + radius; y++)
        {
            Grid.GetCellAt(X - radius, y)?.Hit(HitType.SpecialItem);
            Grid.GetCellAt(X + radius, y)?.Hit(HitType.SpecialItem);
        }
    }
}
