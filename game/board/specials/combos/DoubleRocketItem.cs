namespace Wemble.Board;

/// <summary>The combo of two rockets. It clears its row and its column.</summary>
[Tile(RuntimeTileType.DoubleRocket)]
public sealed class DoubleRocketItem : SpecialItem, ICombo
{
    internal const double FirstCellSeconds = .07, CellSeconds = .06;

    protected override string PuppetName => "double-rocket";
    public override ItemType ItemType => ItemType.DoubleRocket;

    public void Launch(ChainInfo chain) => Fire();
    public override void Hit(HitType type, MatchType colour) { }  // it has been fired already

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        Grid.PlaySound("ROCKET");
        using var levelEndLock = HoldBackLevelEnd();
        var row = new BoardLine(Grid, X, Y, IsHorizontal: true);
        var column = new BoardLine(Grid, X, Y, IsHorizontal: false);
        using var closedCells = new ClosedCells(this, row.Cells.Concat(column.Cells));  // nothing falls into these cells meanwhile
        Puppet.On = false;
        column.TurnOtherRocketsAcross();  // so that the other rockets in this column clear their rows
        row.TurnOtherRocketsAcross();
        var columnSweep = Begin(column.Sweep(FirstCellSeconds, CellSeconds));
        yield return Wait.For(row.Sweep(FirstCellSeconds, CellSeconds));
        yield return Wait.For(columnSweep);
        HitItem();  // removes this combo
    }
}
