using Wemble.Level;

namespace Wemble.Board;

/// <summary>Clears its row or its column, cell by cell, outward.</summary>
[Tile(RuntimeTileType.Rocket)]
public sealed class RocketTile : SingleSpecial, IRocket
{
    const double FirstSeconds = .07, StepSeconds = .04;
    bool canTurn = true;

    public bool IsHorizontal { get; private set; } = true;

    protected override string PuppetName => "rocket";

    public override void SetUp(RuntimeCellInfo info) => Turn(isHorizontal: info.LayerCount != 1);

    /// <summary>One that has launched keeps its way.</summary>
    public void Turn(bool isHorizontal)
    {
        if (!canTurn) return;
        IsHorizontal = isHorizontal;
        Looks.Object.Angle = isHorizontal ? 0 : 90;
    }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("ROCKET");
        using var working = MarkAsWorking();
        canTurn = false;
        var line = new BoardLine(Grid, X, Y, IsHorizontal);
        line.TurnRocketsAcross();
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);
        using var closed = new ClosedCells(this, line.Cells);
        yield return Wait.Frame;
        Looks.On = false;
        Grid.Visuals.PlayEffect("rocket-launch", Object.Position);
        yield return Wait.For(line.Sweep(FirstSeconds, StepSeconds));
        RemoveSelf(canChangeTarget: !HasGoneToTarget);
    }
}
