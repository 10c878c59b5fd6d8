namespace Wemble.Board;

/// <summary>The combo of a rocket and a bomb. It clears three rows, three columns, or both.</summary>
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

    public override void Hit(HitType type, MatchType colour) { }  // it has been fired already

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        Grid.PlaySound("ROCKET_BOMB_MIXTURE");
        using var levelEndLock = HoldBackLevelEnd();
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);
        Puppet.Play("Action", loop: false);
        using (Spotlight.Around(this, darkness: .3f, radius: 2.6f)) yield return Wait.Seconds(SwellSeconds);
        Grid.PlaySound("ROCKET");
        Puppet.On = false;
        Grid.Visuals.PlayBombBlast(Object.Position);
        var sweeps = new List<Routine>();
        if (direction is RocketBombDirection.Horizontal or RocketBombDirection.Both) SweepThreeLines(isHorizontal: true, sweeps);
        if (direction is RocketBombDirection.Vertical or RocketBombDirection.Both) SweepThreeLines(isHorizontal: false, sweeps);
        foreach (var sweep in sweeps) yield return Wait.For(sweep);
        RemoveSelf();
    }

    /// <summary>Clears the line through this combo and the lines on both sides of it.</summary>
    /// <param name="sweeps">Gets the routines that do it, so that the caller can wait for them.</param>
    void SweepThreeLines(bool isHorizontal, List<Routine> sweeps)
    {
        // A sweep doesn't hit the cell where it starts. On the outer lines these cells are hit here.
        foreach (int offset in new[] { -1, 1 })
        {
            var line = LineBeside(isHorizontal, offset);
            line[line.StartIndex]?.Hit(HitType.SpecialItem);
        }
        foreach (int offset in new[] { 0, -1, 1 })
        {
            var line = LineBeside(isHorizontal, offset);
            bool isOutsideBoard = line[0] == null;
            if (isOutsideBoard) continue;
            line.TurnOtherRocketsAcross();  // so that the other rockets on this line clear different lines
            sweeps.Add(Begin(line.Sweep(DoubleRocketItem.FirstCellSeconds, DoubleRocketItem.CellSeconds)));
        }
    }

    BoardLine LineBeside(bool isHorizontal, int offset) =>
        isHorizontal ? new(Grid, X, Y + offset, IsHorizontal: true) : new(Grid, X + offset, Y, IsHorizontal: false);
}
