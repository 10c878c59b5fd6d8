namespace Wemble.Board;

/// <summary>Base class of the three tools. The board takes no taps while a tool works.</summary>
public abstract class Tool(Grid grid) : ITool
{
    protected Grid Grid { get; } = grid;
    public abstract BoosterType Type { get; }
    public abstract bool CanBeUsedOn(CellContent item);

    public void Use(Cell cell) => Grid.Begin(UseOn(cell));

    IEnumerator<Wait> UseOn(Cell cell)
    {
        using var touchLock = Grid.TouchLocker.Hold(Grid);
        Grid.SelectTool(null);
        Grid.RaiseToolUsed(Type);
        yield return Wait.For(AnimateAndHit(cell));
    }

    /// <summary>Plays the tool's animation and hits the cells that it clears.</summary>
    protected abstract IEnumerator<Wait> AnimateAndHit(Cell tappedCell);

    /// <summary>Shows the tool over the board, until <see cref="RemovePuppet"/> is called.</summary>
    protected Puppet ShowPuppet(string name, System.Numerics.Vector3 position)
    {
        var tool = new SceneObject(name, Grid.BoardRoot) { Position = position };
        return tool.Add(new Puppet(name) { Layer = BoardVisuals.OverPanelsLayer, Order = 1300 });
    }

    protected static void RemovePuppet(Puppet tool) => tool.Object.ScaleTo(0, .18).With(Ease.InBack).OnEnd(tool.Object.Destroy);

    /// <summary>Removes a tool that has cleared a whole row or column. Then the board counts as moving, because items will fall.</summary>
    protected void RemoveAfterWork(Puppet tool)
    {
        RemovePuppet(tool);
        Grid.Begin(GoToFallWithDelay());
    }

    IEnumerator<Wait> GoToFallWithDelay()
    {
        yield return Wait.RealSeconds(.01);
        MarkBoardAsMoving();
    }

    /// <summary>The board counts as moving until nothing falls any more.</summary>
    protected void MarkBoardAsMoving() => Grid.SetCurrentState(GridState.Falling);
}
