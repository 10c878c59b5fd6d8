using System.Numerics;

namespace Wemble.Board;

public abstract partial class CellContent
{
    /// <summary>Whether the level has a target that this item counts for and that isn't reached yet.</summary>
    protected bool CountsForTarget => Grid.Targets.CanAcceptAsTarget(ItemType, MatchType);

    /// <summary>Frees the item's cell at once. Then the item flies to its target, or bursts if no target needs it.</summary>
    /// <param name="burstEffect">The effect that plays if the item bursts.</param>
    protected IEnumerator<Wait> FlyToTargetOrBurst(string burstEffect)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        SetCurrentCell(null);
        yield return Wait.Frame;
        yield return Wait.For(CountsForTarget ? RiseAndFlyToTarget() : BurstAndWait(burstEffect));
        RemoveAfterAnimation();
    }

    /// <summary>Rises a little, flies to the target's icon and is counted there.</summary>
    IEnumerator<Wait> RiseAndFlyToTarget()
    {
        Grid.CheerCharacter();
        Show();
        SortingOrder = 2000 + X;  // in front of all items on the board, and of flying items further to the left
        DrawOverPanels();
        ResetContentPose();
        Content.Add(new Glitter(Grid));
        yield return Wait.For(Content.Sequence()
            .At(0, Content.MoveTo(ContentOffset + Vector3.UnitY, .5))
            .At(.5, Content.MoveToWorld(Grid.Targets.GetTargetPos(ItemType, MatchType), 1))
            .At(1.3, Content.ScaleTo(.3f, .2)));
        Grid.CountTarget(ItemType, MatchType, cheersCharacter: false);
        Hide();
    }

    /// <summary>Moves the item's picture to the target's icon along an animated path, and counts the item there.</summary>
    /// <param name="pathAnimation">An animation of the puppet "target-mover".</param>
    protected IEnumerator<Wait> CarryToTarget(string pathAnimation)
    {
        DrawOverPanels();
        ResetContentPose();
        return Flyer.CarryToTarget(Grid, Content, pathAnimation, ItemType, MatchType);
    }

    /// <summary>Lets the item burst where it is, and waits until that has been seen.</summary>
    protected IEnumerator<Wait> BurstAndWait(string effect)
    {
        BurstAndShrinkAway(effect);
        yield return Wait.Seconds(.3);
    }

    /// <summary>
    /// Removes an item that has shown its own way of leaving. Unlike <see cref="RemoveSelf"/> it doesn't count the item for targets,
    /// bottles or events.
    /// </summary>
    protected void RemoveAfterAnimation()
    {
        Grid.LevelBuilder.DecreaseItemInBoard(ItemType, MatchType);
        Disappear();
        SetCurrentCell(null);
        DestroyWithDelay();
    }

    /// <summary>Removes the item from the board if it lies on an exit, may leave there and counts for a target.</summary>
    internal void LeaveIfOnExit()
    {
        if (CanExitInFloor && !IsFalling && CurrentCell is { IsFloor: true } && CountsForTarget) Begin(ExitAtFloor(CurrentCell));
    }

    /// <summary>Called when a watermelon lies on an exit cell. It flies to the target panel and is counted there.</summary>
    IEnumerator<Wait> ExitAtFloor(Cell exit)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        IsLeaving = true;
        IsMovingToTarget = true;
        AllowNewWatermelon(exit);
        SortingOrder += 1200;  // in front of tiles that are flying to the target panel
        DrawOverPanels();
        Grid.CheerCharacter();
        var target = Grid.Targets.GetTargetPos(ItemType, MatchType);
        CurrentCell = null;
        Grid.SetCurrentState(GridState.Falling);  // the items above the exit fall now
        yield return Wait.For(Object.Sequence()
            .At(0, Object.ScaleTo(2, .3))
            .At(.3, Object.MoveToWorld(target, .3))
            .At(.5, Object.ScaleTo(.3f, .2)));
        Grid.CountTarget(ItemType, MatchType, cheersCharacter: false);
        Grid.LevelBuilder.DecreaseItemInBoard(ItemType, MatchType);  // the number of watermelons on the board
        Hide();
        DestroyWithDelay();
    }

    /// <summary>Lets another watermelon fall into this column later, to replace the one that leaves now.</summary>
    void AllowNewWatermelon(Cell exit) => Grid.LevelBuilder.IncreaseSpawnItemInCell(exit, ItemType);
}
