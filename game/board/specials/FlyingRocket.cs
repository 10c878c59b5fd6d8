using System.Numerics;

namespace Wemble.Board;

/// <summary>
/// The picture of a rocket that flies from a cell to one end of its row or column. It hits nothing: <see cref="BoardLine.Sweep"/> hits
/// the cells.
/// </summary>
/// <param name="direction">1 flies right or down, -1 flies left or up.</param>
sealed class FlyingRocket(BoardLine line, int direction, double firstCellSeconds, double cellSeconds) : Component
{
    /// <summary>How long the rocket is still seen after it has passed the last cell.</summary>
    public const double SecondsToLeave = .3;
    const float CellsBeyondBoard = 9;

    /// <summary>Shows two rockets that start in the same cell and fly to the two ends of its row or column.</summary>
    public static void LaunchBoth(BoardLine line, double firstCellSeconds, double cellSeconds)
    {
        var grid = line.Grid;
        foreach (int direction in new[] { 1, -1 })
        {
            var rocket = new SceneObject("flying rocket", grid.BoardRoot) { Position = grid.PositionAt(line.X, line.Y) };
            rocket.Add(new FlyingRocket(line, direction, firstCellSeconds, cellSeconds));
        }
    }

    protected override void Created()
    {
        Object.Add(new Puppet("rocket") { Order = 2000 }).Play("Fly");
        if (line.IsHorizontal) Object.Angle = direction > 0 ? 0 : 180;  // to the right or to the left
        else Object.Angle = direction > 0 ? -90 : 90;  // down or up
        if (line.IsHorizontal && direction < 0) Object.Scale = new(1, -1, 1);  // mirrored, so that its light side stays on top
    }

    protected override void Started() => Begin(Fly());

    IEnumerator<Wait> Fly()
    {
        var oneCell = line.IsHorizontal ? new Vector3(direction, 0, 0) : new Vector3(0, -direction, 0);  // positions count y upwards
        int steps = direction > 0 ? line.Length - line.StartIndex : line.StartIndex + 1;  // until it has left the board
        var start = Object.Position;
        var lightTrail = LightTrail.Behind(Object, line.Grid, MatchType.Yellow);
        Object.Sequence()
            .Then(Object.MoveTo(start + oneCell, firstCellSeconds).With(Ease.Linear))
            .Then(Object.MoveTo(start + oneCell * steps, (steps - 1) * cellSeconds).With(Ease.Linear))
            .Then(Object.MoveTo(start + oneCell * (steps + CellsBeyondBoard), SecondsToLeave).With(Ease.Linear));

        // While the rocket flies, it pushes the items beside its way.
        for (int i = 0; i < steps; i++)
        {
            line.Grid.Visuals.PlayEffect("rocket-trail", Object.Position);
            line.Grid.Visuals.PushNeighboursAside(line[line.StartIndex + i * direction], line.IsHorizontal);
            yield return Wait.Seconds(i == 0 ? firstCellSeconds : cellSeconds);
        }
        lightTrail.Fade();
        yield return Wait.Seconds(SecondsToLeave);
        Object.Destroy();
    }
}
