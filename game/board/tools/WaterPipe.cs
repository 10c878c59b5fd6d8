using System.Numerics;

namespace Wemble.Board;

/// <summary>The tool that hits all cells of a column, from top to bottom.</summary>
public sealed class WaterPipe(Grid grid) : Tool(grid)
{
    public override BoosterType Type => BoosterType.WaterPipe;
    public override bool CanBeUsedOn(CellContent item) => item.BoosterWaterpipeCanBeUsed;

    protected override IEnumerator<Wait> AnimateAndHit(Cell tappedCell)
    {
        using (Grid.FallManager.FallBlocker.Hold(Grid))
        {
            Grid.Visuals.SetZoomedOut(true);  // so that the player sees the pipe, which is above the board
            Grid.PlaySound("WATER");
            var pipe = ShowPuppet("water-pipe", Grid.GetCellAt(tappedCell.X, 0)!.Position + new Vector3(0, 1.5f, 0));
            pipe.Play("animation", loop: false);
            yield return Wait.Seconds(.6);
            for (int y = 0; y < Grid.RowCount; y++)
            {
                var cell = Grid.GetCellAt(tappedCell.X, y)!;
                cell.Hit(HitType.SpecialItem);
                Grid.Visuals.PlayEffect("splash", cell.Position);
                Grid.Visuals.PushNeighboursAside(cell, isHorizontal: false);
                yield return Wait.Seconds(.05);
            }
            yield return Wait.Seconds(.5);
            Grid.Visuals.SetZoomedOut(false);
            RemoveAfterWork(pipe);
            yield return Wait.Seconds(.1);
        }  // now items may fall into the column
    }
}
