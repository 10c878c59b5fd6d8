using System.Numerics;

namespace Wemble.Board;

/// <summary>Sweeps a whole row, from the left.</summary>
public sealed class Rake(Grid grid) : Tool(grid)
{
    const double CellSeconds = .1;

    public override BoosterType Type => BoosterType.Rake;

    /// <summary>It is refused where the water pipe is.</summary>
    public override bool CanBeUsedOn(CellContent item) => item.BoosterWaterpipeCanBeUsed;

    protected override IEnumerator<Wait> Work(Cell cell)
    {
        var half = new Vector3(.5f, 0, 0);
        Cell[] row = [.. Enumerable.Range(0, Grid.ColCount).Select(x => Grid.GetCellAt(x, cell.Y)!).Where(c => c.IsExist)];
        Grid.PlaySound("RAKE");
        var rake = Show("rake", row[0].Position - half);
        var wave = rake.Play("1", loop: false);
        rake.Queue("2", loop: false);
        yield return Wait.Until(() => wave.IsOver);
        using (Grid.FallManager.FallBlocker.Hold(Grid))
        {
            var way = rake.Object.Sequence();
            foreach (var next in row) way.Then(rake.Object.MoveTo(next.Position, CellSeconds).With(Ease.Linear));
            way.Then(rake.Object.MoveTo(row[^1].Position + half, CellSeconds));
            foreach (var next in row)
            {
                next.Hit(HitType.SpecialItem);
                Grid.Visuals.PlayEffect("earth", next.Position);
                Grid.Visuals.PushNeighboursAside(next, isHorizontal: true);
                yield return Wait.Seconds(CellSeconds);
            }
            yield return Wait.Frame;
            PutAway(rake);
            Grid.Begin(GoToFallWithDelay());
        }
    }
}
