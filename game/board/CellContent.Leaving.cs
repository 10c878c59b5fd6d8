using System.Numerics;

namespace Wemble.Board;

public abstract partial class CellContent
{
    const double FlightSeconds = 1.2;
    const double SwellSeconds = .05, ShrinkSeconds = .08;
    const int AboveTheBoard = 1150;
    bool isBursting;

    /// <summary>Stops its fall, lets it be heard and seen going, and removes it.</summary>
    public virtual void HitItem(bool canChangeTarget)
    {
        StopFall();
        PlayHitAudio();
        PlayHitAnimation();
        RemoveSelf(canChangeTarget);
    }

    public virtual void PlayHitAudio() { }
    public virtual void PlayHitAnimation() { }

    /// <summary>Leaves the board and counts, where something collects it: a bottle, a target, an event.</summary>
    /// <param name="targetType">Null: its own type.</param>
    /// <param name="targetColour">Null: its own colour.</param>
    public virtual void RemoveSelf(bool canChangeTarget, ItemType? targetType = null, MatchType? targetColour = null)
    {
        Grid.Collectors.Collect(this);
        if (IsMovingToTarget) return;
        if (Grid.Bottles.FindBottleFor(ItemType) is { } bottle)
        {
            Begin(FlyIntoBottle(bottle));
            return;
        }
        var (type, colour) = (targetType ?? ItemType, targetColour ?? MatchType);
        if (!canChangeTarget || !Grid.Targets.CanAcceptAsTarget(type, colour)) RemoveWithoutCounting();
        else if (CanExitWithTarget) Begin(FlyToTarget(type, colour));
        else
        {
            IsRecycled = true;
            Grid.CountTarget(type, colour);
            RemoveWithoutCounting();
        }
    }

    /// <summary>It stays linked to its cell until another item falls in, but no longer counts as its content.</summary>
    IEnumerator<Wait> FlyToTarget(ItemType type, MatchType colour)
    {
        IsRecycled = IsMovingToTarget = true;
        var level = Grid.LevelManager;
        using var flight = level.ItemsMovingToTarget.Hold(this);
        Grid.CheerCharacter();
        TakeOff();
        yield return Wait.For(Flight(Grid.Targets.GetTargetPos(type, colour)).After(level.WinLocker.Count * .04));
        Grid.CountTarget(type, colour, cheersCharacter: false);
        IsMovingToTarget = false;
        RemoveWithoutCounting();
    }

    IEnumerator<Wait> FlyIntoBottle(IBottle bottle)
    {
        IsRecycled = IsMovingToTarget = true;
        using var flight = Grid.LevelManager.ItemsMovingToTarget.Hold(this);
        TakeOff();
        CurrentCell = null;
        yield return Wait.For(Flight(bottle.Mouth));
        bottle.CollectItem();
        Grid.CountTarget(ItemType, MatchType);
        IsMovingToTarget = false;
        RemoveWithoutCounting();
    }

    /// <summary>What it must drop or lift before it flies.</summary>
    protected virtual void TakeOff()
    {
        isBursting = false;
        Object.StopMotion();
        Object.Scale = Vector3.One;
        SortingOrder += AboveTheBoard;
        DrawOverPanels();
    }

    Sequence Flight(Vector3 place) => Object.Sequence()
        .At(0, Object.MoveToWorld(place, FlightSeconds).With(Ease.InOutCubic))
        .At(0, Object.ScaleTo(1.2f, .4))
        .At(.9, Object.ScaleTo(.6f, .3))
        .At(0, Bow());

    /// <summary>A way of its own: tiles of a group would fly as one clump.</summary>
    Tween Bow()
    {
        var aside = new Vector3(Run.VisualRandom.NextSingle() - .5f, Run.VisualRandom.NextSingle() * .6f, 0) * 3.4f;
        float turn = Run.VisualRandom.Next(-25, 26);
        return Content.Value(0, 1, FlightSeconds, done =>
        {
            float bend = (float)Math.Sin(done * Math.PI);
            (Content.Position, Content.Angle) = (Middle + aside * bend, turn * bend);
        }).With(Ease.InOutSine);
    }

    /// <summary>Off the board, and it counts for nothing: another item takes its place, or it was counted already.</summary>
    internal void RemoveWithoutCounting()
    {
        Grid.LevelBuilder.DecreaseItemInBoard(ItemType, MatchType);
        RemoveForceWithoutTargetCheck();
    }

    public virtual void RemoveForceWithoutTargetCheck()
    {
        StopFall();
        OnBeforeItemRemoved();
        SetCurrentCell(null);
        DestroyWithDelay();
    }

    public virtual void OnBeforeItemRemoved()
    {
        IsRecycled = true;
        if (isBursting && Content.Active) SwellAndHide();
        else Hide();
    }

    /// <summary>Nobody collects it: it is gone in a puff.</summary>
    protected void BurstAndHide(string effect)
    {
        Burst(effect);
        SwellAndHide();
    }

    /// <summary>It breaks where it stands. The pieces come out of what is still seen of it.</summary>
    protected void Burst(string effect)
    {
        Grid.Visuals.PlayEffect(effect, Object.Position + Middle);
        isBursting = true;
    }

    void SwellAndHide()
    {
        SortingOrder += InFront;
        Content.StopMotion();
        Content.Sequence().Then(Content.ScaleTo(1.2f, SwellSeconds)).Then(Content.ScaleTo(0, ShrinkSeconds).With(Ease.InQuad)).OnEnd(Hide);
    }

    /// <summary>Time for its last sounds and sparks.</summary>
    public virtual void DestroyWithDelay() => Object.Later(.5, Object.Destroy);

    /// <summary>For items that live again: as soon as nothing is seen of this life.</summary>
    protected void ReturnToPoolWhenHidden()
    {
        if (isBursting) Object.Later(SwellSeconds + ShrinkSeconds, () => Grid.ObjectPool.Recycle(Object));
        else Grid.ObjectPool.Recycle(Object);
    }
}
