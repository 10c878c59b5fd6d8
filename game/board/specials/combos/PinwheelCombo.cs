namespace Wemble.Board;

/// <summary>A pinwheel and another special: every tile of the pinwheel's colour turns into the other, and all of them fire.</summary>
public abstract class PinwheelCombo : SpecialItem, ICombo
{
    const double WindUpSeconds = .7, RaySeconds = .02;

    public override int BaseSortingLayer => 140;
    protected abstract ItemType Made { get; }

    public void Launch(ChainInfo chain)
    {
        MatchType = chain.ComboColor;
        Looks.Skin = MatchType.ColourName();
        Fire();
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (type is HitType.SpecialItem or HitType.SingleItemClick) Fire();
    }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("RAINBOW");
        using var working = MarkAsWorking();
        var rays = new List<PinwheelRay>();
        using (Grid.FallManager.FallBlocker.Hold(this))
        using (Spotlight.Around(this, darkness: .35f, radius: 2.4f))
        {
            Looks.Play("Action");
            yield return Wait.Frame;
            Cell[] wanted = [.. Grid.CellsOfColour(MatchType).OrderBy(cell => cell.Y).ThenBy(cell => cell.X)];
            yield return Wait.Seconds(WindUpSeconds);
            foreach (var cell in wanted)
            {
                if (cell.CurrentItem == null) continue;
                rays.Add(PinwheelRay.Draw(this, cell));
                yield return Wait.Seconds(RaySeconds);
                if (cell.CurrentItem is { } item) Turn(cell, item);
            }
        }
        foreach (var ray in rays) ray.Object.Destroy();
        Grid.HitQueue.Run();
        HitItem(canChangeTarget: true);
    }

    void Turn(Cell cell, CellContent item)
    {
        if (item is ICover)
        {
            cell.Hit(HitType.SpecialItem, MatchType);
            return;
        }
        item.RemoveSelf(canChangeTarget: true);
        var made = Grid.Specials.Create(Made, cell, hasEffect: false);
        Grid.HitQueue.Append(made);
        Grid.Visuals.ItemTurned(made);
    }

    public override void PlayHitAnimation() => Burst("pinwheel-end");
}

/// <summary>A pinwheel and a bomb.</summary>
[Tile(RuntimeTileType.BombDisco)]
public sealed class PinwheelBomb : PinwheelCombo
{
    protected override string PuppetName => "pinwheel-bomb";
    public override ItemType ItemType => ItemType.DiscoBallAndBomb;
    protected override ItemType Made => ItemType.Bomb;
}

/// <summary>A pinwheel and a rocket.</summary>
[Tile(RuntimeTileType.RocketDisco)]
public sealed class PinwheelRocket : PinwheelCombo
{
    protected override string PuppetName => "pinwheel-rocket";
    public override ItemType ItemType => ItemType.DiscoBallAndRocket;
    protected override ItemType Made => ItemType.Rocket;
}
