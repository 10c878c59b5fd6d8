using System.Numerics;

namespace Wemble.Board;

public abstract partial class CellContent
{
    /// <summary>Frees its cell at once and goes: to its target if one wants it, else in a burst.</summary>
    protected IEnumerator<Wait> FlyToTargetOrBurst(string effect)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        SetCurrentCell(null);
        yield return Wait.Frame;
        yield return Wait.For(CountsForTarget ? RiseAndFlyToTarget() : BurstAndWait(effect));
        RemoveAfterAnimation();
    }

    /// <summary>Rises from where it stood, flies to its target's icon and is counted there.</summary>
    IEnumerator<Wait> RiseAndFlyToTarget()
    {
        Grid.CheerCharacter();
        Show();
        SortingOrder = 2000 + X;
        DrawOverPanels();
        ResetContentPose();
        Content.Add(new Glitter(Grid));
        yield return Wait.For(Content.Sequence()
            .At(0, Content.MoveTo(Middle + Vector3.UnitY, .5))
            .At(0, Content.ScaleTo(1.3f, .4).With(Ease.OutBack, 3))
            .At(.5, Content.MoveToWorld(Grid.Targets.GetTargetPos(ItemType, MatchType), 1))
            .At(1.3, Content.ScaleTo(.3f, .2)));
        Grid.CountTarget(ItemType, MatchType, cheersCharacter: false);
        Hide();
    }

    /// <summary>Goes to its target's icon on one of the target mover's ways and is counted there.</summary>
    protected IEnumerator<Wait> CarryToTarget(string way)
    {
        DrawOverPanels();
        ResetContentPose();
        return Flyer.CarryToTarget(Grid, Content, way, ItemType, MatchType);
    }

    /// <summary>A target still counts it.</summary>
    protected bool CountsForTarget => Grid.Targets.CanAcceptAsTarget(ItemType, MatchType);

    /// <summary>Nobody wants it: it bursts where it stands.</summary>
    protected IEnumerator<Wait> BurstAndWait(string effect)
    {
        BurstAndHide(effect);
        yield return Wait.Seconds(.3);
    }

    /// <summary>Off the board after its own last scene: nothing collects it on the way.</summary>
    protected void RemoveAfterAnimation()
    {
        Grid.LevelBuilder.DecreaseItemInBoard(ItemType, MatchType);
        OnBeforeItemRemoved();
        SetCurrentCell(null);
        DestroyWithDelay();
    }

    /// <summary>A picture as its look; more of them lie over each other.</summary>
    protected Sprite AddPicture(string name, int order = 0) => Content.Add(new Sprite { Picture = Run.Get<Pictures>().Of(name), Order = order });
}
