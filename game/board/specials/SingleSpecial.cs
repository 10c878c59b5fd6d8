namespace Wemble.Board;

/// <summary>A rocket, a bomb or a pinwheel: it waits on the board for a tap, a hit, or others to join with.</summary>
public abstract class SingleSpecial : SpecialItem
{
    /// <summary>A copy of it flies to the target panel: the special itself no longer answers.</summary>
    protected bool HasGoneToTarget { get; private set; }

    public override bool CanBeTapped => true;
    public override bool CanBeMatch => true;

    public override void DoSingleClick()
    {
        Grid.SetCurrentState(GridState.Falling);
        Hit(HitType.SingleItemClick, MatchType.None);
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (HasGoneToTarget || IsFired) return;  // it leaves by itself, also where a group takes it along
        switch (type)
        {
            case HitType.UserMatchChain:
                RemoveSelf(canChangeTarget: !TryGoToTarget());
                break;
            case HitType.SpecialItem or HitType.SingleItemClick or HitType.ForceToDestructItem:
                TryGoToTarget();
                Fire();
                break;
        }
    }

    /// <summary>Where the level counts specials, a copy flies to the panel and is counted when it arrives.</summary>
    bool TryGoToTarget()
    {
        foreach (var type in (ReadOnlySpan<ItemType>)[ItemType, ItemType.DiscoAndRocketAndBomb])
        {
            if (!Grid.Targets.CanAcceptAsTarget(type, MatchType.None)) continue;
            new SceneObject("copy", Grid.BoardRoot) { Position = Object.Position }.Add(new SpecialCopy(Grid, Looks.Name, Looks.Skin, type));
            return HasGoneToTarget = true;
        }
        return false;
    }
}
