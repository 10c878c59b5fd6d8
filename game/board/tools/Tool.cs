namespace Wemble.Board;

/// <summary>What the three tools share: they take no move, and the board takes no tap until they are done.</summary>
public abstract class Tool(Grid grid) : ITool
{
    protected Grid Grid { get; } = grid;
    public abstract BoosterType Type { get; }
    public abstract bool CanBeUsedOn(CellContent item);

    public void Use(Cell cell) => Grid.Begin(UseUp(cell));

    IEnumerator<Wait> UseUp(Cell cell)
    {
        using var touchLock = Grid.TouchLocker.Hold(Grid);
        Grid.SelectTool(null);
        Grid.TellToolUsed(Type);
        yield return Wait.For(Work(cell));
        Grid.TellToolDone(Type);
    }

    protected abstract IEnumerator<Wait> Work(Cell cell);

    /// <summary>The tool itself, seen over the board. It goes with <see cref="PutAway"/>.</summary>
    protected Puppet Show(string puppet, System.Numerics.Vector3 place) =>
        new SceneObject(puppet, Grid.BoardRoot) { Position = place }.Add(new Puppet(puppet) { Layer = BoardVisuals.OverPanelsLayer, Order = 1300 });

    protected static void PutAway(Puppet tool) => tool.Object.ScaleTo(0, .18).With(Ease.InBack).OnEnd(tool.Object.Destroy);

    /// <summary>The next quiet frame brings the board back to Idle.</summary>
    protected IEnumerator<Wait> GoToFallWithDelay()
    {
        yield return Wait.RealSeconds(.01);
        Grid.SetCurrentState(GridState.Falling);
    }
}
