namespace Wemble.Board;

/// <summary>A special tips it over: soap bubbles cover everything around.</summary>
[Tile(RuntimeTileType.Shampoo)]
public sealed class WaterBucket : CellContent
{
    const double TipSeconds = .433, BubbleSeconds = .3;
    HitCooldown cooldown = new(frames: 15);
    Puppet bucket = null!;
    bool isSpilling;

    public override bool CanFall => !isSpilling;

    protected override void Created()
    {
        base.Created();
        bucket = Content.Add(new Puppet("water-bucket"));
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (isSpilling || !cooldown.TryStart(Clock) || type is not (HitType.SpecialItem or HitType.ForceToDestructItem)) return;
        if (!Grid.LevelManager.recentlyStateChanged) Begin(Spill());
    }

    IEnumerator<Wait> Spill()
    {
        isSpilling = true;
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        BringToFront(bucket.Length("Explosion"));
        bucket.Play("Explosion", loop: false);
        yield return Wait.Seconds(TipSeconds);
        Grid.PlaySound("SHAMPOO");
        Grid.Visuals.PlayEffect("splash", Object.Position);
        Cell[] covered = [.. Around().Where(cell => cell is { IsExist: true, HasBubble: false })];
        foreach (var cell in covered) FlyingBubble(cell);
        SetCurrentCell(null);
        yield return Wait.Seconds(BubbleSeconds);
        foreach (var cell in covered) cell.AddBubble();
        RemoveAfterAnimation();
    }

    /// <summary>Column by column, its own cell too.</summary>
    IEnumerable<Cell> Around()
    {
        for (int x = X - 1; x <= X + 1; x++)
            for (int y = Y - 1; y <= Y + 1; y++)
                if (Grid.GetCellAt(x, y) is { } cell) yield return cell;
    }

    void FlyingBubble(Cell to)
    {
        var bubble = new SceneObject("bubble", Grid.BoardRoot) { Position = Object.Position, Scale = new(.2f, .2f, 1) };
        bubble.Add(new Sprite { Picture = Run.Get<Pictures>().Of("bubble-cover"), Order = 1100 });
        bubble.ScaleTo(1, BubbleSeconds);
        bubble.MoveTo(to.Position, BubbleSeconds).OnEnd(bubble.Destroy);
    }
}
