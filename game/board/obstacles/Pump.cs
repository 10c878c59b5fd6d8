using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// A balloon pump that stays on the board until the level ends. Each hit blows a balloon onto a random tile or empty cell, until the
/// level's balloon target is reached.
/// </summary>
[Tile(RuntimeTileType.Pump)]
public sealed class Pump : CellContent
{
    HitCooldown cooldown = new(frames: 40);
    Puppet pump = null!;

    public override bool CanBeTapped => true;
    public override bool CanFall => false;

    protected override void Created()
    {
        base.Created();
        pump = Content.Add(new Puppet("pump"));
    }

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (!TryAcceptHit(type)) return;
        if (Grid.LevelManager.Outcome != LevelOutcome.Playing) return;
        if (NeedsBalloons) Begin(BlowBalloon());
    }

    /// <summary>Says whether the hit counts. Hits of specials always do. All others start the cooldown.</summary>
    bool TryAcceptHit(HitType type)
    {
        if (type == HitType.SpecialItem) return true;
        if (!cooldown.TryStart(Clock)) return false;
        return type is HitType.NeighbourItem or HitType.ForceToDestructItem;
    }

    /// <summary>A level without a balloon target always gets more balloons.</summary>
    bool NeedsBalloons =>
        !Grid.Targets.HasTargetType(ItemType.Balloon, MatchType.None)
        || Grid.Targets.GetRemainingTargetCount(ItemType.Balloon, MatchType.None) > 0;

    IEnumerator<Wait> BlowBalloon()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);

        // Wait until the animation says that the balloon leaves the pump.
        Grid.PlaySound("PUMP");
        bool hasBalloonLeft = false;
        var pumping = pump.Play("Action", loop: false);
        BringToFront(seconds: pump.Length("Action"));
        pumping.OnEvent(name =>
        {
            if (name == "Action") hasBalloonLeft = true;
        });
        pump.Queue("Idle", loop: true);
        yield return Wait.Until(() => hasBalloonLeft || pumping.IsOver);

        Cell[] candidates = [.. Grid.Cells.Where(CanTakeBalloon)];
        if (candidates.Length == 0) yield break;
        var cell = candidates[Run.GameRandom.Next(candidates.Length)];
        cell.IsReservedToChange = true;  // so that no other pump chooses this cell too
        var balloon = PutHiddenBalloon(cell);
        yield return Wait.For(ShowFlightTo(cell));
        bool isStillInCell = cell.CurrentItem == balloon;  // something may have cleared it meanwhile
        if (isStillInCell) RevealBalloon(balloon);

        // A moment later, other pumps may choose the cell again.
        yield return Wait.Seconds(.2);
        cell.IsReservedToChange = false;
    }

    static bool CanTakeBalloon(Cell cell)
    {
        if (!cell.IsExist || cell.IsReservedToChange) return false;
        return !cell.HasContent || cell.CurrentItem!.CanBeCapturedByJelly;
    }

    /// <summary>Puts the balloon into its cell at once, but hides it until the flying picture has arrived there.</summary>
    Balloon PutHiddenBalloon(Cell cell)
    {
        Grid.Visuals.PlayEffect("puff", cell.Position);
        if (cell.HasContent) cell.CurrentItem!.RemoveFromBoard();
        var balloon = (Balloon)Grid.LevelBuilder.CreateItemByType(RuntimeTileType.Balloon);
        balloon.SetCurrentCell(cell);
        balloon.ReservedForAnimation();  // reserves the balloon until the picture has arrived
        balloon.Hide();
        return balloon;
    }

    static void RevealBalloon(Balloon balloon)
    {
        balloon.UnreservedForAnimation();  // from now on, the balloon can fall and be hit
        balloon.Show();
    }

    IEnumerator<Wait> ShowFlightTo(Cell cell)
    {
        var pumpOutlet = Object.Position + new Vector3(.24f, .28f, 0);
        var picture = new SceneObject("balloon", Grid.BoardRoot) { Position = pumpOutlet, Scale = new(.65f, .65f, 1) };
        picture.Add(new Puppet("balloon") { Order = 1100 });
        picture.Sequence().Then(picture.ScaleTo(1.1f, .4)).Then(picture.ScaleTo(1, .8));
        yield return Wait.For(picture.MoveTo(cell.Position, 1.2).With(Ease.OutQuart));
        picture.Destroy();
    }
}
