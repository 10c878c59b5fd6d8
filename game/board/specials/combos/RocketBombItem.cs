namespace Wemble.Board;

/// <summary>A rocket and a bomb: three rows, three columns, or both.</summary>
[Tile(RuntimeTileType.RocketBomb)]
public sealed class RocketBombItem : SpecialItem, ICombo
{
    const double SwellSeconds = 1;
    RocketBombDirection direction;

    protected override string PuppetName => "rocket-bomb";
    public override ItemType ItemType => ItemType.RocketAndBomb;
    public override int BaseSortingLayer => 120;

    public void Launch(ChainInfo chain)
    {
        direction = chain.RocketBombDirection;
        Fire();
    }

    public override void Hit(HitType type, MatchType colour) { }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("ROCKET_BOMB_MIXTURE");
        using var working = MarkAsWorking();
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);
        Looks.Play("Action", loop: false);
        using (Spotlight.Around(this, darkness: .3f, radius: 2.6f)) yield return Wait.Seconds(SwellSeconds);
        Grid.PlaySound("ROCKET");
        Looks.On = false;
        Grid.Visuals.PlayBombBlast(Object.Position);
        var sweeps = new List<Routine>();
        if (direction != RocketBombDirection.Vertical) SweepThree(isHorizontal: true, sweeps);
        if (direction != RocketBombDirection.Horizontal) SweepThree(isHorizontal: false, sweeps);
        foreach (var sweep in sweeps) yield return Wait.For(sweep);
        RemoveSelf(canChangeTarget: true);
    }

    void SweepThree(bool isHorizontal, List<Routine> sweeps)
    {
        BoardLine Beside(int by) => isHorizontal ? new(Grid, X, Y + by, true) : new(Grid, X + by, Y, false);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Beside(side)[Beside(side).Centre]?.Hit(HitType.SpecialItem);
        foreach (int line in (ReadOnlySpan<int>)[0, -1, 1])
        {
            if (Beside(line)[0] == null) continue;  // beyond the rim
            Beside(line).TurnRocketsAcross();
            sweeps.Add(Begin(Beside(line).Sweep(DoubleRocketItem.FirstSeconds, DoubleRocketItem.StepSeconds)));
        }
    }
}
