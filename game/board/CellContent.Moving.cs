using System.Numerics;

namespace Wemble.Board;

public abstract partial class CellContent
{
    internal readonly Fall Fall = new();
    float columnTop;

    public bool IsFalling => Fall.IsRunning;

    /// <summary>A spawner made it and it has not landed yet.</summary>
    public bool SpawnRecently { get; internal set; }

    /// <summary>One more place to fall to; a running fall goes on to it without a stop.</summary>
    public void FallTo(Vector3 place) => Grid.FallManager.Drop(this, place);

    public void StopFall()
    {
        if (!IsFalling) return;
        Grid.FallManager.Stop(this);
        if (look.ClipArea == null || CurrentCell == null) return;
        // Hit behind the frame of its column: it is seen going from its cell.
        (look.ClipArea, Object.Position) = (null, CurrentCell.Position);
    }

    public virtual void OnFallingStart() { }
    public virtual void OnFallAnimationEnd() { }

    internal void GrowOutOfPortal()
    {
        Content.StopMotion();
        (Content.Scale, Content.Angle) = (Vector3.Zero, 0);
        Content.ScaleTo(1, .13);
    }

    internal void Land()
    {
        SpawnRecently = false;
        OnFallAnimationEnd();
        Squash(.05f + .12f * Fall.Impact / Fall.MaximumVelocity);
        LeaveIfOnExit();
    }

    /// <summary>If it lies on one that takes it.</summary>
    internal void LeaveIfOnExit()
    {
        if (CanExitInFloor && !IsFalling && CurrentCell is { IsFloor: true } && CountsForTarget) Begin(ExitAtFloor(CurrentCell));
    }

    /// <summary>Flat on the ground, up again and a little too high.</summary>
    void Squash(float depth)
    {
        if (Content.IsMoving()) return;
        float halfHeight = .5f + Middle.Y;
        Content.Value(0, 1, .24, done =>
        {
            float flat = depth * (float)(Math.Sin(done * 2.5 * Math.PI) * (1 - done));
            (Content.Scale, Content.Position) = (new(1 + flat * .6f, 1 - flat, 1), Middle - new Vector3(0, flat * halfHeight, 0));
        }).With(Ease.Linear);
    }

    /// <summary>It comes from behind the frame of its column.</summary>
    internal void HideAbove(float height)
    {
        columnTop = height;
        ComeOut();
    }

    internal void ComeOut()
    {
        float hidden = Object.Position.Y + .5f - columnTop;
        look.ClipArea = hidden > 0 ? new SkiaSharp.SKRect(-200, (hidden - .5f) * 128, 200, 200) : null;
    }

    IEnumerator<Wait> ExitAtFloor(Cell exit)
    {
        using var pending = Grid.LevelManager.WinLocker.Hold(this);
        IsRecycled = IsMovingToTarget = true;
        Grid.LevelBuilder.IncreaseSpawnItemInCell(exit, ItemType);
        SortingOrder += 1200;
        DrawOverPanels();
        Grid.CheerCharacter();
        var target = Grid.Targets.GetTargetPos(ItemType, MatchType);
        CurrentCell = null;
        Grid.SetCurrentState(GridState.Falling);
        yield return Wait.For(Object.Sequence()
            .At(0, Object.ScaleTo(2, .3))
            .At(.3, Object.MoveToWorld(target, .3))
            .At(.5, Object.ScaleTo(.3f, .2)));
        Grid.CountTarget(ItemType, MatchType, cheersCharacter: false);
        Grid.LevelBuilder.DecreaseItemInBoard(ItemType, MatchType);
        Hide();
        DestroyWithDelay();
    }

    /// <summary>Tapped alone. Specials fire, obstacles answer, a tile wobbles.</summary>
    public virtual void DoSingleClick()
    {
        if (!CanBeTapped) return;
        Grid.PlaySound("ALONE");
        Content.StopMotion(complete: true);
        var wobble = Content.Sequence();
        foreach (float angle in (ReadOnlySpan<float>)[20, -20, 20, -20, 0]) wobble.Then(Content.TurnTo(angle, .08));
        wobble.At(0, Content.ScaleTo(.8f, .1)).At(.1, Content.ScaleTo(1, .1));
    }

    /// <summary>A quick shake, and a breath after it.</summary>
    public virtual void PlayHintAnimation()
    {
        if (Content.IsMoving()) return;
        float strength = (X + Y) % 2 == 0 ? 45 : -45;
        SortingOrder += 60;  // else the row above cuts its corners off
        Content.Value(0, 1, .12, done => Content.Angle = strength * (float)(Math.Sin(done * Math.Tau) * (1 - done) * (1 - done)))
            .With(Ease.Linear).OnEnd(UpdateSortingLayer);
        Swell(.09f, seconds: .5);
    }

    /// <summary>Larger by a share, or smaller, and back to its own size.</summary>
    internal void Swell(float by, double seconds) => Content.Value(0, 1, seconds, done =>
    {
        float size = 1 + by * (float)Math.Sin(done * Math.PI);
        Content.Scale = new(size, size, 1);
    }).With(Ease.OutSine);

    /// <summary>A hit took something off it: it gives way and swings back.</summary>
    protected void Jolt(float wider, float flatter, double seconds)
    {
        Content.StopMotion(complete: true);
        Content.Punch(new(wider, -flatter, 0), seconds, swings: 3);
    }

    /// <summary>It knows what is coming: more and more, until then.</summary>
    internal void Tremble(double seconds)
    {
        const double degrees = 8, swingsASecond = 9;
        if (IsRecycled) return;
        double ahead = X * 1.7 + Y * 2.9;
        Content.Value(0, 1, seconds, done => Content.Angle = done < 1 ? (float)(degrees * done * Math.Sin(done * seconds * swingsASecond * Math.Tau + ahead)) : 0)
            .With(Ease.Linear);
    }

    /// <summary>A near explosion pushes it aside; it comes back.</summary>
    public void Push(Vector3 by)
    {
        if (by == Vector3.Zero) return;
        Content.StopMotion(nameof(Push), complete: true);
        Content.Sequence().Then(Content.MoveTo(Middle + by, .2).With(Ease.OutCubic)).Then(Content.MoveTo(Middle, .1)).Named(nameof(Push));
    }
}
