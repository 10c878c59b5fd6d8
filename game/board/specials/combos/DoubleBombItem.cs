namespace Wemble.Board;

/// <summary>Two bombs: everything within three cells.</summary>
[Tile(RuntimeTileType.DoubleBomb)]
public sealed class DoubleBombItem : SpecialItem, ICombo
{
    const double FuseSeconds = 1.75;
    const int Reach = 3;

    protected override string PuppetName => "double-bomb";
    public override ItemType ItemType => ItemType.DoubleBomb;
    public override int BaseSortingLayer => 100;

    public void Launch(ChainInfo chain) => Fire();

    public override void Hit(HitType type, MatchType colour)
    {
        if (type == HitType.SpecialItem) Fire();
    }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("BOMB_MIXTURE");
        using var working = MarkAsWorking();
        using (Grid.FallManager.FallBlocker.Hold(this))
        {
            Looks.Play("Exp", loop: false);
            Cell[] square = [.. Grid.Cells.Where(IsInReach)];
            foreach (var cell in square) (cell.CurrentItem as SolidColor)?.Tremble(FuseSeconds);
            using (Spotlight.Around(this, darkness: .3f, radius: Reach)) yield return Wait.Seconds(FuseSeconds);
            Looks.On = false;
            Grid.Visuals.PlayEffectInFront("double-bomb-blast", Object.Position);
            foreach (var cell in square) cell.Hit(HitType.SpecialItem);
        }
        HitItem(canChangeTarget: true);
    }

    bool IsInReach(Cell cell) => cell != CurrentCell && Math.Abs(cell.X - X) <= Reach && Math.Abs(cell.Y - Y) <= Reach;
}
