namespace Wemble.Board;

/// <summary>Two rockets: the whole row and the whole column.</summary>
[Tile(RuntimeTileType.DoubleRocket)]
public sealed class DoubleRocketItem : SpecialItem, ICombo
{
    internal const double FirstSeconds = .07, StepSeconds = .06;

    protected override string PuppetName => "double-rocket";
    public override ItemType ItemType => ItemType.DoubleRocket;

    public void Launch(ChainInfo chain) => Fire();
    public override void Hit(HitType type, MatchType colour) { }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("ROCKET");
        using var working = MarkAsWorking();
        SortingOrder = 500;
        BoardLine row = new(Grid, X, Y, IsHorizontal: true), column = new(Grid, X, Y, IsHorizontal: false);
        using var closed = new ClosedCells(this, row.Cells.Concat(column.Cells));
        Looks.On = false;
        column.TurnRocketsAcross();
        row.TurnRocketsAcross();
        var upright = Begin(column.Sweep(FirstSeconds, StepSeconds));
        yield return Wait.For(row.Sweep(FirstSeconds, StepSeconds));
        yield return Wait.For(upright);
        HitItem(canChangeTarget: true);
    }
}
