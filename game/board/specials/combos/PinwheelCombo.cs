namespace Wemble.Board;

/// <summary>
/// The combo of a pinwheel and a bomb or rocket. It turns every tile of the pinwheel's colour into a bomb or rocket, and then fires all
/// of them.
/// </summary>
public abstract class PinwheelCombo : SpecialItem, ICombo
{
    const double SpinUpSeconds = .7, SecondsBetweenRays = .02;

    public override int BaseSortingLayer => 140;

    /// <summary>What the tiles turn into.</summary>
    protected abstract ItemType CreatedSpecial { get; }

    public void Launch(ChainInfo chain)
    {
        MatchType = chain.ComboColor;
        Puppet.Skin = MatchType.ColourName();
        Fire();
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (type is HitType.SpecialItem or HitType.SingleItemClick) Fire();
    }

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        Grid.PlaySound("RAINBOW");
        using var levelEndLock = HoldBackLevelEnd();
        var rays = new List<PinwheelRay>();
        using (Grid.FallManager.FallBlocker.Hold(this))
        using (Spotlight.Around(this, darkness: .35f, radius: 2.4f))
        {
            Puppet.Play("Action");
            yield return Wait.Frame;  // tiles that are cleared in this frame aren't targets any more
            Cell[] targetCells = [.. Grid.CellsOfColour(MatchType).OrderBy(cell => cell.Y).ThenBy(cell => cell.X)];
            yield return Wait.Seconds(SpinUpSeconds);
            foreach (var cell in targetCells)
            {
                if (cell.CurrentItem == null) continue;
                rays.Add(PinwheelRay.Shoot(this, cell));
                yield return Wait.Seconds(SecondsBetweenRays);
                var item = cell.CurrentItem;
                if (item != null) TurnIntoSpecial(cell, item);
            }
        }
        foreach (var ray in rays) ray.Object.Destroy();
        Grid.HitQueue.StartFiring();  // fires the new specials, one after another
        HitItem();  // removes this combo
    }

    void TurnIntoSpecial(Cell cell, CellContent item)
    {
        // A tile under a cover stays a tile. Only its cover breaks.
        if (item is ICover)
        {
            cell.Hit(HitType.SpecialItem, MatchType);
            return;
        }
        item.RemoveSelf();
        var special = Grid.Specials.Create(CreatedSpecial, cell, hasEffect: false);
        Grid.HitQueue.Append(special);
        Grid.Visuals.ShowTileTurnedIntoSpecial(special);
    }

    public override void PlayHitAnimation() => Burst("pinwheel-end");
}

/// <summary>The combo of a pinwheel and a bomb.</summary>
[Tile(RuntimeTileType.BombDisco)]
public sealed class PinwheelBomb : PinwheelCombo
{
    protected override string PuppetName => "pinwheel-bomb";
    public override ItemType ItemType => ItemType.DiscoBallAndBomb;
    protected override ItemType CreatedSpecial => ItemType.Bomb;
}

/// <summary>The combo of a pinwheel and a rocket.</summary>
[Tile(RuntimeTileType.RocketDisco)]
public sealed class PinwheelRocket : PinwheelCombo
{
    protected override string PuppetName => "pinwheel-rocket";
    public override ItemType ItemType => ItemType.DiscoBallAndRocket;
    protected override ItemType CreatedSpecial => ItemType.Rocket;
}
