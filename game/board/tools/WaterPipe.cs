namespace Wemble.Board;

/// <summary>Washes down a whole column, from the top.</summary>
public sealed class WaterPipe(Grid grid) : Tool(grid)
{
    public override BoosterType Type => BoosterType.WaterPipe;
    public override bool CanBeUsedOn(CellContent item) => item.BoosterWaterpipeCanBeUsed;

    protected override IEnumerator<Wait> Work(Cell cell)
    {
        using (Grid.FallManager.FallBlocker.Hold(Grid))
        {
            Grid.Visuals.SetZoomedOut(true);
            Grid.PlaySound("WATER");
            var pipe = Show("water-pipe", Grid.GetCellAt(cell.X, 0)!.Position + new System.Numerics.Vector3(0, 1.5f, 0));
            pipe.Play("animation", loop: false);
            yield return Wait.Seconds(.6);
            for (int y = 0; y < Grid.RowCount; y++)
            {
                var next = Grid.GetCellAt(cell.X, y)!;
                next.Hit(HitType.SpecialItem);
                Grid.Visuals.PlayEffect("splash", next.Position);
                Grid.Visuals.PushNeighboursAside(next, isHorizontal: false);
                yield return Wait.Seconds(.05);
            }
            yield return Wait.Seconds(.5);
            Grid.Visuals.SetZoomedOut(false);
            PutAway(pipe);
            Grid.Begin(GoToFallWithDelay());
            yield return Wait.Seconds(.1);
        }
    }
}
