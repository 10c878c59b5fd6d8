using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// A bucket of soapy water. A special makes it tip over. Then soap bubbles cover the cells around it, and the bucket leaves.
/// </summary>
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
        if (isSpilling || !cooldown.TryStart(Clock)) return;  // every hit starts the cooldown, even one that can't tip the bucket
        bool canTipBucket = type is HitType.SpecialItem or HitType.ForceToDestructItem;
        if (!canTipBucket) return;
        if (Grid.LevelManager.Outcome != LevelOutcome.Playing) return;
        Begin(Spill());
    }

    IEnumerator<Wait> Spill()
    {
        isSpilling = true;
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        BringToFront(seconds: bucket.Length("Explosion"));
        bucket.Play("Explosion", loop: false);
        yield return Wait.Seconds(TipSeconds);
        Grid.PlaySound("SHAMPOO");
        Grid.Visuals.PlayEffect("splash", Object.Position);
        Cell[] cellsToCover = [.. CellsAround().Where(cell => cell is { IsExist: true, HasBubble: false })];
        foreach (var cell in cellsToCover) ShowFlyingBubble(cell);
        SetCurrentCell(null);
        yield return Wait.Seconds(BubbleSeconds);
        foreach (var cell in cellsToCover) cell.AddBubble();
        RemoveAfterAnimation();
    }

    /// <returns>The bucket's own cell and the eight cells around it, column by column.</returns>
    IEnumerable<Cell> CellsAround()
    {
        for (int x = X - 1; x <= X + 1; x++)
        {
            for (int y = Y - 1; y <= Y + 1; y++)
            {
                var cell = Grid.GetCellAt(x, y);
                if (cell != null) yield return cell;
            }
        }
    }

    void ShowFlyingBubble(Cell cell)
    {
        var bubble = new SceneObject("bubble", Grid.BoardRoot) { Position = Object.Position, Scale = new(.2f, .2f, 1) };
        bubble.Add(new Sprite { Picture = Run.Get<Pictures>().Of("bubble-cover"), Order = 1100 });
        bubble.ScaleTo(1, BubbleSeconds);
        bubble.MoveTo(cell.Position, BubbleSeconds).OnEnd(bubble.Destroy);
    }
}
