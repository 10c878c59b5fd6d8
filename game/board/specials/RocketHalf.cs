/*
 * Shows two rockets that fly apart from one cell along a row or column, without hitting any cells.
 * Launch makes one object for each direction, which sets up its picture when created and then
 * starts Fly. There a sequence moves the object while a loop with the same timings plays the
 * sparks and pushes the neighbours, and at the end the object destroys itself.
 */
using System.Numerics;

namespace Wemble.Board;

/// <summary>One of the two rockets that race away from where one stood, each with a tail of sparks.</summary>
sealed class RocketHalf(BoardLine line, int direction, double first, double step) : Component
{
    public const double SecondsToLeave = .3;
    const float BeyondTheView = 9;

    public static void Launch(BoardLine line, double first, double step)
    {
        var grid = line.Grid;
        foreach (int direction in (ReadOnlySpan<int>)[1, -1])
            new SceneObject("rocket half", grid.BoardRoot) { Position = grid.GetCellAt(line.X, line.Y)?.Position ?? new(line.X, grid.RowCount - line.Y, 0) }
                .Add(new RocketHalf(line, direction, first, step));
    }

    protected override void Created()
    {
        Object.Add(new Puppet("rocket") { Order = 2000 }).Play("Fly");
        Object.Angle = (line.IsHorizontal, direction) switch { (true, 1) => 0, (true, _) => 180, (_, 1) => -90, _ => 90 };
        if (line.IsHorizontal && direction < 0) Object.Scale = new(1, -1, 1);  // its light stays above
    }

    protected override void Started() => Begin(Fly());

    IEnumerator<Wait> Fly()
    {
        var ahead = line.IsHorizontal ? new Vector3(direction, 0, 0) : new Vector3(0, -direction, 0);
        // The starting cell counts too, so the last step ends one cell past the edge. With Length
        // 9 and Centre 3 that is 6 steps forwards or 4 backwards.
        int cells = direction > 0 ? line.Length - line.Centre : line.Centre + 1;
        var start = Object.Position;
        var wake = LightTrail.Behind(Object, line.Grid, MatchType.Yellow);
        Object.Sequence()
            .Then(Object.MoveTo(start + ahead, first).With(Ease.Linear))
            .Then(Object.MoveTo(start + ahead * cells, (cells - 1) * step).With(Ease.Linear))
            .Then(Object.MoveTo(start + ahead * (cells + BeyondTheView), SecondsToLeave).With(Ease.Linear));
        for (int i = 0; i < cells; i++)
        {
            line.Grid.Visuals.PlayEffect("rocket-trail", Object.Position);
            line.Grid.Visuals.PushNeighboursAside(line[line.Centre + i * direction], line.IsHorizontal);
            // Waits as long as the matching leg of the sequence, so that sparks and pushes keep up
            // with the rocket.
            yield return Wait.Seconds(i == 0 ? first : step);
        }
        wake.Fade();
        yield return Wait.Seconds(SecondsToLeave);
        Object.Destroy();
    }
}
