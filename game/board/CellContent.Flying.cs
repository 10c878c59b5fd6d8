using System.Numerics;
using Wemble.Host;

namespace Wemble.Board;

public abstract partial class CellContent
{
    /// <summary>Rises from where it stood, flies to its target's icon and is counted there.</summary>
    protected IEnumerator<Wait> RiseAndFlyToTarget()
    {
        using var decision = Grid.LevelManager.WinLocker.Hold(this);
        Grid.Cheer();
        Show();
        SortingOrder = 2000 + X;
        LiftOverPanels();
        LieStill();
        yield return Wait.For(Content.Sequence()
            .At(0, Content.MoveTo(Middle + Vector3.UnitY, .5))
            .At(.5, Content.MoveToWorld(Grid.Targets.GetTargetPos(ItemType, MatchType), 1))
            .At(1.3, Content.ScaleTo(.3f, .2)));
        Grid.CountTarget(ItemType, MatchType, isGoodNews: false);
        Hide();
    }

    /// <summary>Off the board after its own last scene: nothing collects it on the way.</summary>
    protected void Vanish()
    {
        Grid.LevelBuilder.DecreaseItemInBoard(ItemType, MatchType);
        OnBeforeItemRemoved();
        SetCurrentCell(null);
        DestroyWithDelay();
    }

    /// <summary>A picture as its look; more of them lie over each other.</summary>
    protected Sprite AddPicture(string name, int order = 0) => Content.Add(new Sprite { Picture = Run.Get<Pictures>().Of(name), Order = order });
}
