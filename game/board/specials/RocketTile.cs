using Wemble.Level;

namespace Wemble.Board;

/// <summary>A rocket. It clears its row or its column, from its own cell to both ends.</summary>
[Tile(RuntimeTileType.Rocket)]
public sealed class RocketTile : SingleSpecial, IRocket
{
    const double FirstCellSeconds = .07, CellSeconds = .04;
    bool canTurn = true;

    public bool IsHorizontal { get; private set; } = true;

    protected override string PuppetName => "rocket";

    /// <summary>Rockets have no layers. A layer count of 1 stands for a vertical rocket.</summary>
    public override void SetUp(RuntimeCellInfo info) => Turn(isHorizontal: info.LayerCount != 1);

    /// <summary>Changes the rocket's direction, unless it has been launched.</summary>
    public void Turn(bool isHorizontal)
    {
        if (!canTurn) return;
        IsHorizontal = isHorizontal;
        Puppet.Object.Angle = isHorizontal ? 0 : 90;
    }

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        Grid.PlaySound("ROCKET");
        using var levelEndLock = HoldBackLevelEnd();
        canTurn = false;
        var line = new BoardLine(Grid, X, Y, IsHorizontal);
        line.TurnOtherRocketsAcross();  // so that the other rockets on this line clear different lines
        using var closedCells = new ClosedCells(this, line.Cells);  // nothing falls into this line while the rocket flies
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);  // and nothing starts to fall elsewhere
        yield return Wait.Frame;  // shows the rocket for one more frame, before two flying rockets take its place
        Puppet.On = false;
        Grid.Visuals.PlayEffect("rocket-launch", Object.Position);
        yield return Wait.For(line.Sweep(FirstCellSeconds, CellSeconds));
        Leave();
    }
}
