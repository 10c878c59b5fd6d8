using Wemble.Level;

namespace Wemble.Board;

/// <summary>A pinwheel. It clears all tiles of its colour.</summary>
[Tile(RuntimeTileType.Pinwheel)]
public sealed class Pinwheel : SingleSpecial
{
    const double SpinUpSeconds = .7, SecondsBetweenRays = .03, SecondsAfterLastRay = .8;

    protected override string PuppetName => "pinwheel";
    public override int BaseSortingLayer => IsFired ? 200 : 40;

    public override void SetUp(RuntimeCellInfo info)
    {
        MatchType = info.TileColor;
        Puppet.Skin = MatchType.ColourName();
        Puppet.Play("Idle");
    }

    protected override IEnumerator<Wait> ClearCellsAndLeave()
    {
        Grid.PlaySound("RAINBOW");
        using var levelEndLock = HoldBackLevelEnd();
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);
        UpdateSortingLayer();  // draws the pinwheel in front of the other items while it works
        Puppet.Play("Action");
        using var spotlight = Spotlight.Around(this, darkness: .3f, radius: 1.9f);
        yield return Wait.Frame;  // tiles that are cleared in this frame aren't targets any more
        Cell[] targetCells = Grid.CellsOfColour(MatchType);
        yield return Wait.Seconds(SpinUpSeconds);
        Run.GameRandom.Shuffle(targetCells);

        // Shoot a ray at each tile. The tile trembles until all of them are cleared together.
        var rays = new List<PinwheelRay>();
        foreach (var cell in targetCells)
        {
            if (cell.CurrentItem == null) continue;
            rays.Add(PinwheelRay.Shoot(this, cell));
            double secondsToClear = (targetCells.Length - rays.Count) * SecondsBetweenRays + SecondsAfterLastRay;
            (cell.CurrentItem as SolidColor)?.Tremble(secondsToClear);
            yield return Wait.Seconds(SecondsBetweenRays);
        }
        yield return Wait.Seconds(SecondsAfterLastRay);

        foreach (var cell in targetCells)
        {
            if (cell.CurrentItem == null) continue;
            // Tiles are cleared as if the player had tapped their group, so they also hit the items beside them. If a cover lies over the
            // tile, only the cover breaks.
            var hitType = cell.CurrentItem is ICover ? HitType.SpecialItem : HitType.UserMatchChain;
            cell.Hit(hitType, MatchType);
        }
        foreach (var ray in rays) ray.Object.Destroy();
        yield return Wait.Seconds(SecondsBetweenRays);
        HitItem(canChangeTarget: !IsAlreadyCounted);  // removes this pinwheel
        yield return Wait.Seconds(SecondsBetweenRays);  // until then nothing falls
    }

    public override void PlayHitAnimation() => Burst("pinwheel-end");
}
