using System.Numerics;

namespace Wemble.Board;

/// <summary>The tool that hits all cells of a row, from left to right.</summary>
public sealed class Rake(Grid grid) : Tool(grid)
{
    const double SecondsPerCell = .1;

    public override BoosterType Type => BoosterType.Rake;

    /// <summary>The rake may be used on the same items as the water pipe.</summary>
    public override bool CanBeUsedOn(CellContent item) => item.BoosterWaterpipeCanBeUsed;

    protected override IEnumerator<Wait> Work(Cell cell)
    {
        var halfCell = new Vector3(.5f, 0, 0);
        Cell[] row = [.. Enumerable.Range(0, Grid.ColCount).Select(x => Grid.GetCellAt(x, cell.Y)!).Where(c => c.IsExist)];
        Grid.PlaySound("RAKE");
        var rake = ShowPuppet("rake", row[0].Position - halfCell);
        var comingDown = rake.Play("1", loop: false);
        rake.Queue("2", loop: false);  // the rake scratches through the ground
        yield return Wait.Until(() => comingDown.IsOver);
        using (Grid.FallManager.FallBlocker.Hold(Grid))
        {
            var movement = rake.Object.Sequence();
            foreach (var next in row) movement.Then(rake.Object.MoveTo(next.Position, SecondsPerCell).With(Ease.Linear));
            movement.Then(rake.Object.MoveTo(row[^1].Position + halfCell, SecondsPerCell));
            foreach (var next in row)
            {
                next.Hit(HitType.SpecialItem);
                Grid.Visuals.PlayEffect("earth", next.Position);
                Grid.Visuals.PushNeighboursAside(next, isHorizontal: true);
                yield return Wait.Seconds(SecondsPerCell);
            }
            yield return Wait.Frame;
            RemovePuppet(rake);
            Grid.Begin(GoToFallWithDelay());
        }
    }
}
