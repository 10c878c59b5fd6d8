using System.Collections.Immutable;

namespace Wemble.Board;

/// <summary>Clears the twenty cells around it in two rings.</summary>
[Tile(RuntimeTileType.Bomb)]
public sealed class BombTile : SingleSpecial
{
    const double RingSeconds = .03, SmokeSeconds = .3;

    // In the order in which they burst.
    static readonly ImmutableArray<(int X, int Y)> inner = [(0, -1), (-1, -1), (1, -1), (0, 1), (-1, 1), (1, 1), (-1, 0), (1, 0)];
    static readonly ImmutableArray<(int X, int Y)> outer =
        [(-2, -1), (-2, 0), (-2, 1), (2, -1), (2, 0), (2, 1), (-1, -2), (0, -2), (1, -2), (-1, 2), (0, 2), (1, 2)];

    protected override string PuppetName => "bomb";

    protected override IEnumerator<Wait> Work()
    {
        using var working = MarkAsWorking();
        using var fallLock = Grid.FallManager.MechanicAnimation.Hold(this);
        var explosion = Looks.Play("Exp", loop: false);
        if (CurrentCell is { } centre)
        {
            yield return Wait.Seconds(RingSeconds);
            Grid.PlaySound("BOMB_SOLO_ACTIVATED");
            Grid.Visuals.PlayBombBlast(Object.Position);
            Hit(centre, inner);
            yield return Wait.Seconds(RingSeconds);
            Hit(centre, outer);
            Grid.Specials.ExplodeEffect(centre, radius: 3.5f, force: .02f);
        }
        yield return Wait.Until(() => explosion.IsOver);
        yield return Wait.Seconds(SmokeSeconds);
        RemoveSelf(canChangeTarget: !HasGoneToTarget);
    }

    void Hit(Cell centre, ImmutableArray<(int X, int Y)> ring)
    {
        foreach (var (x, y) in ring) Grid.GetCellAt(centre.X + x, centre.Y + y)?.Hit(HitType.SpecialItem);
    }
}
