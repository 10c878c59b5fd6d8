namespace Wemble.Board;

/// <summary>
/// Base class of items that the first hit opens and the second one collects. Some of them close again if they aren't hit soon.
/// </summary>
public abstract class OpeningItem(int cooldownFrames) : CellContent
{
    HitCooldown cooldown = new(cooldownFrames);

    /// <summary>How many moves the player had when the item was opened or closed the last time.</summary>
    int movesAtLastChange;
    bool isCollected;

    public bool IsOpen { get; protected set; }
    public override int HitsLeft => IsOpen ? 1 : 2;
    protected Puppet Puppet { get; private set; } = null!;
    protected abstract string PuppetName { get; }

    /// <summary>Whether the item closes again if the move after the one that has opened it doesn't collect it.</summary>
    protected virtual bool ClosesAgain => false;

    /// <summary>How long neighbours can't hide the item after it was opened or closed.</summary>
    double SecondsInFront => ClosesAgain ? 4 : 1;

    /// <summary>Whether hits of specials count even during the cooldown.</summary>
    protected virtual bool SpecialsIgnoreCooldown => true;

    protected override void Created()
    {
        base.Created();
        Puppet = Content.Add(new Puppet(PuppetName));
    }

    protected override void Started() => Grid.LevelManager.OnMoveCountUpdated += OnMoveCountUpdated;
    protected override void Destroyed() => Grid.LevelManager.OnMoveCountUpdated -= OnMoveCountUpdated;

    protected void IgnoreHitsOfThisMove() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (isCollected) return;
        if (type == HitType.ForceToDestructItem) CollectOnce();
        else if (TryAcceptHit(type)) OnAcceptedHit(type, colour);
    }

    /// <summary>Says whether the hit counts. Also starts the cooldown, except for hits that ignore it.</summary>
    bool TryAcceptHit(HitType type)
    {
        if (type == HitType.SpecialItem && SpecialsIgnoreCooldown) return true;
        if (!cooldown.TryStart(Clock)) return false;
        return type is HitType.NeighbourItem or HitType.SpecialItem;
    }

    protected virtual void OnAcceptedHit(HitType type, MatchType colour)
    {
        if (IsOpen) CollectOnce();
        else SetOpen(true);
    }

    protected void CollectOnce()
    {
        isCollected = true;
        Begin(Collect());
    }

    protected void SetOpen(bool isOpen)
    {
        IsOpen = isOpen;
        movesAtLastChange = Grid.LevelManager.MoveCount;
        BringToFront(SecondsInFront);
        if (isOpen) ShowOpening();
        else ShowClosing();
    }

    protected abstract void ShowOpening();
    protected virtual void ShowClosing() { }

    void OnMoveCountUpdated(int movesLeft)
    {
        // The first of the two is the move that has opened the item, because it is subtracted only after the opening.
        bool areTwoMovesSpent = movesLeft <= movesAtLastChange - 2;
        if (ClosesAgain && IsOpen && !isCollected && areTwoMovesSpent) SetOpen(false);
    }

    IEnumerator<Wait> Collect()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        yield return Wait.For(Leave());
        RemoveAfterAnimation();
    }

    /// <summary>Frees the item's cell. Then the item flies to its target, or bursts if no target needs it.</summary>
    protected abstract IEnumerator<Wait> Leave();
}
