namespace Wemble.Board;

/// <summary>Two pinwheels: the whole board, ring by ring.</summary>
[Tile(RuntimeTileType.DoubleDisco)]
public sealed class DoublePinwheel : SpecialItem, ICombo
{
    const double SpinSeconds = 1.5, BloomSeconds = .1, RingSeconds = .07;
    const int Rings = 12;  // from any corner of the largest board

    protected override string PuppetName => "double-pinwheel";
    public override ItemType ItemType => ItemType.DoubleDiscoBall;
    public override int BaseSortingLayer => 160;

    public void Launch(ChainInfo chain) => Fire();

    public override void Hit(HitType type, MatchType colour)
    {
        if (type is HitType.SpecialItem or HitType.SingleItemClick) Fire();
    }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("DOUBLE_RAINBOW");
        using var working = MarkAsWorking();
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);
        Looks.Play("Action", loop: false);
        using (Spotlight.Around(this, darkness: .4f, radius: 4)) yield return Wait.Seconds(SpinSeconds);
        Looks.On = false;
        Grid.Visuals.PlayEffectInFront("double-pinwheel-bloom", Object.Position);
        yield return Wait.Seconds(BloomSeconds);
        for (int ring = 1; ring <= Rings; ring++)
        {
            HitRing(ring);
            yield return Wait.Seconds(RingSeconds);
        }
        yield return Wait.Seconds(BloomSeconds);
        HitItem(canChangeTarget: true);
    }

    /// <summary>Corners are hit twice: two layers at once, as by two specials.</summary>
    void HitRing(int r)
    {
        for (int x = X - r; x <= X + r; x++)
        {
            Grid.GetCellAt(x, Y - r)?.Hit(HitType.SpecialItem);
            Grid.GetCellAt(x, Y + r)?.Hit(HitType.SpecialItem);
        }
        for (int y = Y - r; y <= Y + r; y++)
        {
            Grid.GetCellAt(X - r, y)?.Hit(HitType.SpecialItem);
            Grid.GetCellAt(X + r, y)?.Hit(HitType.SpecialItem);
        }
    }
}
