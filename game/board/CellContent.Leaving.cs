using System.Numerics;

namespace Wemble.Board;

public abstract partial class CellContent
{
    const double FlightSeconds = 1.2, DelayPerRunningEffect = .04;
    const double SwellSeconds = .05, ShrinkSeconds = .08;
    const int FlightOrderOffset = 1150;
    const float BendStrength = 3.4f;

    /// <summary>Set when a burst effect plays for the item. Other items are just hidden when they are removed.</summary>
    bool shrinksWhenRemoved;

    /// <summary>Removes the item with its sound and its animation.</summary>
    /// <param name="canChangeTarget">False if the item must not count for a target.</param>
    public virtual void HitItem(bool canChangeTarget = true)
    {
        StopFall();
        PlayHitAudio();
        PlayHitAnimation();
        RemoveSelf(canChangeTarget);
    }

    public virtual void PlayHitAudio() { }
    public virtual void PlayHitAnimation() { }

    /// <summary>Removes the item from the board, and counts it for the events, the bottle or the target that collect it.</summary>
    /// <param name="canChangeTarget">False if the item must not count for a target.</param>
    /// <param name="targetType">The type that is counted, if it isn't the item's own type.</param>
    /// <param name="targetColour">The colour that is counted, if it isn't the item's own colour.</param>
    public virtual void RemoveSelf(bool canChangeTarget = true, ItemType? targetType = null, MatchType? targetColour = null)
    {
        // Keep this line first: an item that is hit again while it flies to its target counts again for contests. Otherwise players would
        // get fewer points than those who have an older version of the game.
        Grid.Collectors.Collect(this);
        if (IsMovingToTarget) return;
        if (Grid.Bottles.FindBottleFor(ItemType) is { } bottle)
        {
            Begin(FlyIntoBottle(bottle));
            return;
        }

        var type = targetType ?? ItemType;
        var colour = targetColour ?? MatchType;
        bool isCounted = canChangeTarget && Grid.Targets.CanAcceptAsTarget(type, colour);
        if (!isCounted)
        {
            RemoveFromBoard();
            return;
        }

        // Tiles fly to the target panel and are counted there. Most other items are counted at once and just disappear.
        if (CanExitWithTarget)
        {
            Begin(FlyToTarget(type, colour));
            return;
        }
        Grid.CountTarget(type, colour);
        RemoveFromBoard();
    }

    /// <summary>
    /// Flies to the target's icon and is counted there. Meanwhile the cell counts as empty, but the item stays linked to it until
    /// another item falls in.
    /// </summary>
    IEnumerator<Wait> FlyToTarget(ItemType type, MatchType colour)
    {
        IsLeaving = true;
        IsMovingToTarget = true;
        using var flightLock = Grid.LevelManager.ItemsMovingToTarget.Hold(this);
        Grid.CheerCharacter();
        PrepareForFlight();
        var flight = FlightTo(Grid.Targets.GetTargetPos(type, colour));
        yield return Wait.For(flight.After(SecondsBeforeFlight()));
        Grid.CountTarget(type, colour, cheersCharacter: false);
        IsMovingToTarget = false;
        RemoveFromBoard();
    }

    /// <summary>How long an item waits before it flies to its target: a short time for each effect that is still running.</summary>
    double SecondsBeforeFlight()
    {
        int runningEffects = Grid.LevelManager.WinLocker.Count;  // each effect holds this lock while it runs
        return runningEffects * DelayPerRunningEffect;
    }

    IEnumerator<Wait> FlyIntoBottle(IBottle bottle)
    {
        IsLeaving = true;
        IsMovingToTarget = true;
        using var flightLock = Grid.LevelManager.ItemsMovingToTarget.Hold(this);
        PrepareForFlight();
        CurrentCell = null;
        yield return Wait.For(FlightTo(bottle.Centre));
        bottle.CollectItem();
        Grid.CountTarget(ItemType, MatchType);
        IsMovingToTarget = false;
        RemoveFromBoard();
    }

    /// <summary>Stops the item's own movements and draws it over everything else, before it flies to a target or a bottle.</summary>
    protected virtual void PrepareForFlight()
    {
        shrinksWhenRemoved = false;
        Object.StopMotion();
        Object.Scale = Vector3.One;
        SortingOrder += FlightOrderOffset;
        DrawOverPanels();
    }

    Sequence FlightTo(Vector3 worldPosition) => Object.Sequence()
        .At(0, Object.MoveToWorld(worldPosition, FlightSeconds).With(Ease.InOutCubic))
        .At(0, Object.ScaleTo(1.2f, .4))
        .At(.9, Object.ScaleTo(.6f, .3))
        .At(0, BendFlight());

    /// <summary>Bends and turns the flight at random. Otherwise the tiles of a group would fly in one clump.</summary>
    Tween BendFlight()
    {
        float aside = Run.VisualRandom.NextSingle() - .5f;  // to the left or right
        float up = Run.VisualRandom.NextSingle() * .6f;
        var maxOffset = new Vector3(aside, up, 0) * BendStrength;
        float maxAngle = Run.VisualRandom.Next(-25, 26);
        return Content.Animate(0, 1, FlightSeconds, progress =>
        {
            float bend = (float)Math.Sin(progress * Math.PI);
            Content.Position = ContentOffset + maxOffset * bend;
            Content.Angle = maxAngle * bend;
        }).With(Ease.InOutSine);
    }

    /// <summary>
    /// Removes the item without counting it for a target. Used when another item takes its place, or when it has been counted already.
    /// </summary>
    internal void RemoveFromBoard()
    {
        Grid.LevelBuilder.DecreaseItemInBoard(ItemType, MatchType);
        RemoveForceWithoutTargetCheck();
    }

    /// <summary>
    /// Removes the item, but leaves it in the level builder's count of the items on the board. <see cref="RemoveFromBoard"/> corrects
    /// that count too.
    /// </summary>
    public virtual void RemoveForceWithoutTargetCheck()
    {
        StopFall();
        Disappear();
        SetCurrentCell(null);
        DestroyWithDelay();
    }

    /// <summary>Hides the item, or lets it shrink away. From now on, its cell counts as empty.</summary>
    public virtual void Disappear()
    {
        IsLeaving = true;
        if (shrinksWhenRemoved && Content.Active) ShrinkAway();
        else Hide();
    }

    /// <summary>Plays a burst effect, and lets the item shrink away before it is removed.</summary>
    protected void BurstAndShrinkAway(string effect)
    {
        Burst(effect);
        ShrinkAway();
    }

    /// <summary>Plays a burst effect where the item is. The item stays visible until it is removed, and then shrinks away.</summary>
    protected void Burst(string effect)
    {
        Grid.Visuals.PlayEffect(effect, Object.Position + ContentOffset);
        shrinksWhenRemoved = true;
    }

    void ShrinkAway()
    {
        SortingOrder += FrontOrderOffset;
        Content.StopMotion();
        Content.Sequence()
            .Then(Content.ScaleTo(1.2f, SwellSeconds))
            .Then(Content.ScaleTo(0, ShrinkSeconds).With(Ease.InQuad))
            .OnEnd(Hide);
    }

    /// <summary>Destroys the item's object. The delay leaves time for its last animation.</summary>
    public virtual void DestroyWithDelay() => Object.Later(.5, Object.Destroy);

    /// <summary>Gives a pooled item back to the pool, as soon as the player no longer sees it.</summary>
    protected void ReturnToPoolWhenHidden()
    {
        if (shrinksWhenRemoved) Object.Later(SwellSeconds + ShrinkSeconds, () => Grid.ObjectPool.Recycle(Object));
        else Grid.ObjectPool.Recycle(Object);
    }
}
