using Wemble.Level;

namespace Wemble.Board;

/// <summary>Clears every tile of its colour.</summary>
[Tile(RuntimeTileType.Pinwheel)]
public sealed class Pinwheel : SingleSpecial
{
    const double WindUpSeconds = .7, RaySeconds = .03, HoldSeconds = .8;

    protected override string PuppetName => "pinwheel";
    public override int BaseSortingLayer => IsFired ? 200 : 40;

    public override void SetUp(RuntimeCellInfo info)
    {
        MatchType = info.TileColor;
        Looks.Skin = MatchType.ColourName();
        Looks.Play("Idle");
    }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("RAINBOW");
        using var working = MarkAsWorking();
        using var fallLock = Grid.FallManager.FallBlocker.Hold(this);
        UpdateSortingLayer();
        Looks.Play("Action");
        using var light = Spotlight.Around(this, darkness: .3f, radius: 1.9f);
        yield return Wait.Frame;
        Cell[] wanted = Grid.CellsOfColour(MatchType);
        yield return Wait.Seconds(WindUpSeconds);
        Run.GameRandom.Shuffle(wanted);
        var rays = new List<PinwheelRay>();
        foreach (var cell in wanted)
        {
            if (cell.CurrentItem == null) continue;
            rays.Add(PinwheelRay.Draw(this, cell));
            (cell.CurrentItem as SolidColor)?.Tremble((wanted.Length - rays.Count) * RaySeconds + HoldSeconds);
            yield return Wait.Seconds(RaySeconds);
        }
        yield return Wait.Seconds(HoldSeconds);
        foreach (var cell in wanted)
            if (cell.CurrentItem is { } item) cell.Hit(item is ICover ? HitType.SpecialItem : HitType.UserMatchChain, MatchType);
        foreach (var ray in rays) ray.Object.Destroy();
        yield return Wait.Seconds(RaySeconds);
        HitItem(canChangeTarget: !HasGoneToTarget);
        yield return Wait.Seconds(RaySeconds);
    }

    public override void PlayHitAnimation() => Burst("pinwheel-end");
}
