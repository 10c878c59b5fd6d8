using System.Numerics;

namespace Wemble.Board;

/// <summary>What obstacles send to the target panel.</summary>
static class Flyer
{
    /// <summary>All that is put under it is seen over the board and the panels.</summary>
    /// <param name="place">In the board's own space.</param>
    public static SceneObject Create(Grid grid, Vector3 place, string name)
    {
        var flyer = new SceneObject(name, grid.BoardRoot) { Position = place };
        flyer.Add(new Block { Layer = BoardVisuals.OverPanelsLayer, Order = 2000 + (int)place.X });
        return flyer;
    }

    /// <summary>
    /// Carries something to its icon on one of the ways of the puppet "target-mover", counts it there and gives it back to its
    /// parent, unseen. The caller keeps the level from being decided meanwhile.
    /// </summary>
    public static IEnumerator<Wait> CarryToTarget(Grid grid, SceneObject load, string way, ItemType type, MatchType colour)
    {
        var home = load.Parent!;
        var flyer = Create(grid, grid.BoardRoot.ToLocal(load.WorldPosition), "target mover");
        var mover = flyer.Add(new Puppet("target-mover"));
        mover.Place("target", flyer.ToLocal(grid.Targets.GetTargetPos(type, colour)));
        var flight = mover.Play(way);
        var seat = mover.Follower("load");
        seat.Add(new Glitter(grid));
        load.PutUnder(seat);
        load.Position = Vector3.Zero;
        grid.CheerCharacter();
        yield return Wait.For(flight);
        load.Active = false;
        load.PutUnder(home, keepPlace: false);
        flyer.Destroy();
        grid.CountTarget(type, colour, cheersCharacter: false);
    }
}
