using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>A frog that stays on the board until the level ends. Each hit makes it blow a bubble over a random tile.</summary>
[Tile(RuntimeTileType.Frog)]
public sealed class Frog : CellContent
{
    HitCooldown cooldown = new(frames: 15);
    SceneObject mirror = null!;
    Puppet frog = null!;

    public override bool CanBeTapped => true;
    public override bool CanFall => false;

    protected override void Created()
    {
        base.Created();
        // The mirroring needs an object of its own, because animations of taps and tools reset the scale of Content.
        mirror = new SceneObject("side", Content);
        frog = mirror.Add(new Puppet("frog"));
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        bool isMirrored = info.LayerCount > 0;
        if (isMirrored) mirror.Scale = new(-1, 1, 1);
    }

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (!cooldown.TryStart(Clock)) return;
        bool canWakeFrog = type is HitType.NeighbourItem or HitType.SpecialItem or HitType.ForceToDestructItem;
        if (!canWakeFrog) return;
        if (Grid.LevelManager.Outcome != LevelOutcome.Playing) return;
        BlowBubble();
    }

    void BlowBubble()
    {
        Grid.PlaySound("FROG");  // it croaks even if there is no tile for a bubble
        Cell[] candidates = [.. Grid.Cells.Where(CanTakeBubble)];
        if (candidates.Length == 0) return;
        BringToFront(seconds: frog.Length("Action"));
        frog.Play("Action", loop: false);
        frog.Queue("Idle", loop: true);
        Begin(FlyBubbleTo(candidates[Run.GameRandom.Next(candidates.Length)]));
    }

    /// <summary>Whether the cell has a coloured tile that isn't covered yet.</summary>
    static bool CanTakeBubble(Cell cell) =>
        cell is { IsExist: true, HasBubble: false, HasContent: true } && cell.CurrentItem!.CanBeCapturedByJelly;

    IEnumerator<Wait> FlyBubbleTo(Cell cell)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        yield return Wait.Seconds(.3);  // the frog breathes in before it blows
        var mouth = Object.Position + new Vector3(.13f * mirror.Scale.X, .15f, 0);  // a mirrored frog has its mouth on the other side
        var bubble = new SceneObject("bubble", Grid.BoardRoot) { Position = mouth, Scale = new(.7f, .7f, 1) };
        bubble.Add(new Sprite { Picture = Run.Get<Pictures>().Of("bubble-cover"), Order = 1100 });
        bubble.Sequence().Then(bubble.ScaleTo(1.1f, .2)).Then(bubble.ScaleTo(1, .4));
        yield return Wait.For(bubble.MoveTo(cell.Position, .7).With(Ease.OutQuart));
        bubble.Destroy();
        cell.AddBubble();  // whatever lies in the cell by now
    }
}
