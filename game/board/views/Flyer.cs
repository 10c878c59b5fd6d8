using System.Numerics;

namespace Wemble.Board;

/// <summary>Lets things fly from obstacles to the target panel.</summary>
static class Flyer
{
    /// <summary>Creates an object whose children are drawn over the board and the panels around it.</summary>
    /// <param name="position">Relative to <see cref="Grid.BoardRoot"/>.</param>
    public static SceneObject Create(Grid grid, Vector3 position, string name)
    {
        var flyer = new SceneObject(name, grid.BoardRoot) { Position = position };
        flyer.Add(new Block { Layer = BoardVisuals.OverPanelsLayer, Order = 2000 + (int)position.X });  // in front of those further left
        return flyer;
    }

    /// <summary>
    /// Moves an object to its target's icon and counts it there. Then the object is hidden and goes back to its parent. The caller must
    /// hold the level's WinLocker meanwhile. If no moves are left, this lock delays the loss of the level until the object is counted.
    /// </summary>
    /// <param name="pathAnimation">The animation of the puppet "target-mover" whose path the object follows.</param>
    public static IEnumerator<Wait> CarryToTarget(Grid grid, SceneObject load, string pathAnimation, ItemType type, MatchType colour)
    {
        var parent = load.Parent!;
        var flyer = Create(grid, grid.BoardRoot.ToLocal(load.WorldPosition), "target mover");
        var mover = flyer.Add(new Puppet("target-mover"));
        mover.MoveBoneTo("target", flyer.ToLocal(grid.Targets.GetTargetPos(type, colour)));  // the path will end at the target's icon
        var flight = mover.Play(pathAnimation);

        // The object becomes a child of the part that the animation moves.
        var carrier = mover.Follower("load");
        carrier.Add(new Glitter(grid));
        load.PutUnder(carrier);
        load.Position = Vector3.Zero;
        grid.CheerCharacter();
        yield return Wait.For(flight);

        load.Active = false;
        load.PutUnder(parent, keepPlace: false);
        flyer.Destroy();
        grid.CountTarget(type, colour, cheersCharacter: false);
    }
}
