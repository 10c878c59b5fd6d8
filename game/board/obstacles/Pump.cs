namespace Wemble.Board;

/// <summary>Never goes. Disturbed, it blows a balloon onto the board, as long as the level wants some.</summary>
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

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        bool isAccepted = type == HitType.SpecialItem || (cooldown.TryStart(Clock) && type is HitType.NeighbourItem or HitType.ForceToDestructItem);
        if (isAccepted && !Grid.LevelManager.recentlyStateChanged && AreBalloonsWanted) Begin(Blow());
    }

    bool AreBalloonsWanted =>
        !Grid.Targets.HasTargetType(ItemType.Balloon, MatchType.None) || Grid.Targets.GetRemainingTargetCount(ItemType.Balloon, MatchType.None) > 0;

    IEnumerator<Wait> Blow()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        Grid.PlaySound("PUMP");
        bool isBlown = false;
        var stroke = pump.Play("Action", loop: false);
        BringToFront(pump.Length("Action"));
        stroke.OnEvent(name => isBlown |= name == "Action");
        pump.Queue("Idle", loop: true);
        yield return Wait.Until(() => isBlown || stroke.IsOver);

        Cell[] free = [.. Grid.Cells.Where(cell => cell is { IsExist: true, IsReservedToChange: false } && (!cell.HasContent || cell.CurrentItem!.CanBeCapturedByJelly))];
        if (free.Length == 0) yield break;
        var to = free[Run.GameRandom.Next(free.Length)];
        to.IsReservedToChange = true;
        var balloon = PutBalloon(to);
        yield return Wait.For(Fly(to));
        if (to.CurrentItem == balloon)  // else it was shot on the way, and may live again elsewhere
        {
            balloon.UnreservedForAnimation();
            balloon.Show();
        }
        yield return Wait.Seconds(.2);
        to.IsReservedToChange = false;
    }

    /// <summary>It holds its cell from now on, but is seen only when it has arrived.</summary>
    Balloon PutBalloon(Cell cell)
    {
        Grid.Visuals.PlayEffect("puff", cell.Position);
        if (cell.HasContent) cell.CurrentItem!.RemoveWithoutCounting();  // what flies off to its target still arrives
        var balloon = (Balloon)Grid.LevelBuilder.CreateItemByType(RuntimeTileType.Balloon);
        balloon.SetCurrentCell(cell);
        balloon.ReservedForAnimation();
        balloon.Hide();
        return balloon;
    }

    IEnumerator<Wait> Fly(Cell to)
    {
        var seen = new SceneObject("balloon", Grid.BoardRoot) { Position = Object.Position + new System.Numerics.Vector3(.24f, .28f, 0), Scale = new(.65f, .65f, 1) };
        seen.Add(new Puppet("balloon") { Order = 1100 });
        seen.Sequence().Then(seen.ScaleTo(1.1f, .4)).Then(seen.ScaleTo(1, .8));
        yield return Wait.For(seen.MoveTo(to.Position, 1.2).With(Ease.OutQuart));
        seen.Destroy();
    }
}
