using System.Collections.Immutable;

namespace Wemble.Board;

/// <summary>A bomb. It clears the twenty cells around it: first the inner ring, then the outer one.</summary>
[Tile(RuntimeTileType.Bomb)]
public sealed class BombTile : SingleSpecial
{
    const double RingSeconds = .03, SmokeSeconds = .3;

    // The cells of each ring, relative to the bomb, in the order in which they are hit.
    static readonly ImmutableArray<(int X, int Y)> innerRing = [(0, -1), (-1, -1), (1, -1), (0, 1), (-1, 1), (1, 1), (-1, 0), (1, 0)];
    static readonly ImmutableArray<(int X, int Y)> outerRing =
        [(-2, -1), (-2, 0), (-2, 1), (2, -1), (2, 0), (2, 1), (-1, -2), (0, -2), (1, -2), (-1, 2), (0, 2), (1, 2)];

    protected override string PuppetName => "bomb";

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        using var levelEndLock = HoldBackLevelEnd();
        using var fallLock = Grid.FallManager.MechanicAnimation.Hold(this);  // nothing starts to fall
        var explosion = Puppet.Play("Exp", loop: false);
        var centre = CurrentCell;
        if (centre != null)
        {
            yield return Wait.Seconds(RingSeconds);
            Grid.PlaySound("BOMB_SOLO_ACTIVATED");
            Grid.Visuals.PlayBombBlast(Object.Position);
            HitRing(centre, innerRing);
            yield return Wait.Seconds(RingSeconds);
            HitRing(centre, outerRing);
            Grid.Specials.ExplodeEffect(centre, radius: 3.5f, force: .02f);  // pushes the items around the bomb outwards
        }
        yield return Wait.Until(() => explosion.IsOver);
        yield return Wait.Seconds(SmokeSeconds);
        Leave();
    }

    void HitRing(Cell centre, ImmutableArray<(int X, int Y)> ring)
    {
        foreach (var (x, y) in ring) Grid.GetCellAt(centre.X + x, centre.Y + y)?.Hit(HitType.SpecialItem);
    }
}
