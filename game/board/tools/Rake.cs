using System.Numerics;

namespace Wemble.Board;

/// <summary>The tool that hits all cells of a row, from left to right.</summary>
public sealed class Rake(Grid grid) : Tool(grid)
{
    const double SecondsPerCell = .1;

    public override BoosterType Type => BoosterType.Rake;

    /// <summary>The rake may be used on the same items as the water pipe.</summary>
    public override bool CanBeUsedOn(CellContent item) => item.BoosterWaterpipeCanBeUsed;

    protected override IEnumerator<Wait> AnimateAndHit(Cell tappedCell)
    {
        var halfCell = new Vector3(.5f, 0, 0);
        Cell[] row = [.. Grid.Cells.Where(cell => cell.IsExist && cell.Y == tappedCell.Y)];
        var leftEnd = row[0].Position - halfCell;
        var rightEnd = row[^1].Position + halfCell;

        Grid.PlaySound("RAKE");
        var rake = ShowPuppet("rake", leftEnd);
        var comingDown = rake.Play("1", loop: false);
        rake.Queue("2", loop: false);  // the animation of raking
        yield return Wait.Until(() => comingDown.IsOver);

        using (Grid.FallManager.FallBlocker.Hold(Grid))
        {
            var movement = rake.Object.Sequence();
            foreach (var cell in row) movement.Then(rake.Object.MoveTo(cell.Position, SecondsPerCell).With(Ease.Linear));
            movement.Then(rake.Object.MoveTo(rightEnd, SecondsPerCell));

            // Each cell is hit as soon as the rake starts to move there.
            foreach (var cell in row)
            {
                cell.Hit(HitType.SpecialItem);
                Grid.Visuals.PlayEffect("earth", cell.Position);
                Grid.Visuals.PushNeighboursAside(cell, isHorizontal: true);
                yield return Wait.Seconds(SecondsPerCell);
            }

            yield return Wait.Frame;
            RemoveAfterWork(rake);  // the rake shrinks on its way to the right end
        }
    }
}
