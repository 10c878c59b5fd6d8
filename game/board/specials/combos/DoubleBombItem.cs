/*
 * Runs the double bomb from its launch to its removal. Launch and Hit both lead to Fire, which
 * lets the work begin only once. The target cells are chosen before the fuse burns, and falling is
 * held back until they have been hit.
 */
namespace Wemble.Board;

/// <summary>The combo of two bombs. It clears everything within three cells.</summary>
[Tile(RuntimeTileType.DoubleBomb)]
public sealed class DoubleBombItem : SpecialItem, ICombo
{
    const double FuseSeconds = 1.75;
    const int Radius = 3;

    protected override string PuppetName => "double-bomb";
    public override ItemType ItemType => ItemType.DoubleBomb;
    public override int BaseSortingLayer => 100;

    public void Launch(ChainInfo chain) => Fire();

    public override void Hit(HitType type, MatchType colour)
    {
        if (type == HitType.SpecialItem) Fire();
    }

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        Grid.PlaySound("BOMB_MIXTURE");
        using var levelEndLock = HoldBackLevelEnd();
        using (Grid.FallManager.FallBlocker.Hold(this))
        {
            Puppet.Play("Exp", loop: false);
            Cell[] targetCells = [.. Grid.Cells.Where(IsInReach)];
            foreach (var cell in targetCells) (cell.CurrentItem as SolidColor)?.Tremble(FuseSeconds);
            using (Spotlight.Around(this, darkness: .3f, radius: Radius)) yield return Wait.Seconds(FuseSeconds);
            Puppet.On = false;
            Grid.Visuals.PlayEffectInFront("double-bomb-blast", Object.Position);
            foreach (var cell in targetCells) cell.Hit(HitType.SpecialItem);
        }
        // The fall lock is released by now, but the level's end is held back until this method
        // finishes.
        HitItem();  // removes this combo
    }

    /// <summary>
    /// The reach is a square, not a circle. Away from the board's edges it has 7 by 7 cells, so 48
    /// without the combo's own.
    /// </summary>
    bool IsInReach(Cell cell) => cell != CurrentCell && Math.Abs(cell.X - X) <= Radius && Math.Abs(cell.Y - Y) <= Radius;
}
