namespace Wemble.Board;

/// <summary>A rocket, a bomb or a pinwheel. It stays on the board until it is tapped or hit, or joins a combo.</summary>
public abstract class SingleSpecial : SpecialItem
{
    /// <summary>The target that counts rockets, bombs and pinwheels together. "Disco" means the pinwheel.</summary>
    const ItemType AnySpecial = ItemType.DiscoAndRocketAndBomb;

    /// <summary>Whether this special counts for a target of the level already. It isn't counted again when it leaves the board.</summary>
    protected bool IsAlreadyCounted { get; private set; }

    public override bool CanBeTapped => true;
    public override bool CanBeMatch => true;

    public override void DoSingleClick()
    {
        Grid.SetCurrentState(GridState.Falling);
        Hit(HitType.SingleItemClick, MatchType.None);
    }

    public override void Hit(HitType type, MatchType colour)
    {
        bool wasHitBefore = IsAlreadyCounted || IsFired;
        if (wasHitBefore) return;
        switch (type)
        {
            case HitType.UserMatchChain:
                // The player has tapped a group of specials. They turn into a combo, which clears the cells, so this special only leaves.
                CountForLevelTarget();
                Leave();
                break;
            case HitType.SpecialItem or HitType.SingleItemClick or HitType.ForceToDestructItem:
                CountForLevelTarget();
                Fire();
                break;
        }
    }

    /// <summary>If the level has a target for this special, a copy of it flies to the target panel and is counted there.</summary>
    void CountForLevelTarget()
    {
        // For example, a rocket counts for the target "rockets", or else for the target "specials of any type".
        foreach (var type in new[] { ItemType, AnySpecial })
        {
            if (!Grid.Targets.CanAcceptAsTarget(type, MatchType.None)) continue;
            var copy = new SceneObject("copy", Grid.BoardRoot) { Position = Object.Position };
            copy.Add(new SpecialCopy(Grid, Puppet.Name, Puppet.Skin, type));
            IsAlreadyCounted = true;
            return;
        }
    }

    /// <summary>Removes the special from the board, and counts it for its target if that hasn't been done yet.</summary>
    protected void Leave() => RemoveSelf(canChangeTarget: !IsAlreadyCounted);
}
