using Wemble.Level;

namespace Wemble.Board;

/// <summary>Never goes. Disturbed, it blows a bubble over a tile.</summary>
[Tile(RuntimeTileType.Frog)]
public sealed class Frog : CellContent
{
    HitCooldown cooldown = new(frames: 15);
    SceneObject side = null!;
    Puppet frog = null!;

    public override bool CanBeTapped => true;
    public override bool CanFall => false;

    protected override void Created()
    {
        base.Created();
        side = new SceneObject("side", Content);  // of its own: a tap or a tool gives Content its plain size back
        frog = side.Add(new Puppet("frog"));
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        if (info.LayerCount > 0) side.Scale = new(-1, 1, 1);
    }

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (!cooldown.TryStart(Clock) || type is not (HitType.NeighbourItem or HitType.SpecialItem or HitType.ForceToDestructItem)) return;
        if (!Grid.LevelManager.recentlyStateChanged) BlowBubble();
    }

    void BlowBubble()
    {
        Grid.PlaySound("FROG");
        Cell[] free = [.. Grid.Cells.Where(cell => cell is { IsExist: true, HasBubble: false, HasContent: true } && cell.CurrentItem!.CanBeCapturedByJelly)];
        if (free.Length == 0) return;
        BringToFront(frog.Length("Action"));
        frog.Play("Action", loop: false);
        frog.Queue("Idle", loop: true);
        Begin(Blow(free[Run.GameRandom.Next(free.Length)]));
    }

    IEnumerator<Wait> Blow(Cell to)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        yield return Wait.Seconds(.3);
        var bubble = new SceneObject("bubble", Grid.BoardRoot) { Position = Object.Position + new System.Numerics.Vector3(.13f * side.Scale.X, .15f, 0), Scale = new(.7f, .7f, 1) };
        bubble.Add(new Sprite { Picture = Run.Get<Pictures>().Of("bubble-cover"), Order = 1100 });
        bubble.Sequence().Then(bubble.ScaleTo(1.1f, .2)).Then(bubble.ScaleTo(1, .4));
        yield return Wait.For(bubble.MoveTo(to.Position, .7).With(Ease.OutQuart));
        bubble.Destroy();
        to.AddBubble();
    }
}
