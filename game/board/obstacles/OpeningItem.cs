namespace Wemble.Board;

/// <summary>The first hit opens it, the next one collects it. Some close again when the player leaves them alone.</summary>
public abstract class OpeningItem(int cooldownFrames) : CellContent
{
    const double TurnSeconds = 1;
    HitCooldown cooldown = new(cooldownFrames);
    int movesWhenTurned;
    bool isCollected;

    public bool IsOpen { get; protected set; }
    public override int HitsLeft => IsOpen ? 1 : 2;
    protected Puppet Looks { get; private set; } = null!;
    protected abstract string PuppetName { get; }

    /// <summary>After two moves without a hit.</summary>
    protected virtual bool ClosesAgain => false;

    protected override void Created()
    {
        base.Created();
        Looks = Content.Add(new Puppet(PuppetName));
    }

    protected override void Started() => Grid.LevelManager.OnMoveCountUpdated += MoveUpdated;
    protected override void Destroyed() => Grid.LevelManager.OnMoveCountUpdated -= MoveUpdated;

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (isCollected) return;
        if (type == HitType.ForceToDestructItem) CollectOnce();
        else if (IsAccepted(type)) TakeHit(type, colour);
    }

    /// <summary>Whether a special comes through at any time.</summary>
    protected virtual bool SpecialsAlwaysCount => true;

    bool IsAccepted(HitType type) =>
        (type == HitType.SpecialItem && SpecialsAlwaysCount)
        || (cooldown.TryStart(Clock) && type is HitType.NeighbourItem or HitType.SpecialItem);

    protected virtual void TakeHit(HitType type, MatchType colour)
    {
        if (IsOpen) CollectOnce();
        else Turn(open: true);
    }

    protected void CollectOnce()
    {
        isCollected = true;
        Begin(Collect());
    }

    protected void Turn(bool open)
    {
        IsOpen = open;
        movesWhenTurned = Grid.LevelManager.MoveCount;
        BringToFront(TurnSeconds);
        if (open) ShowOpening();
        else ShowClosing();
    }

    void MoveUpdated(int left)
    {
        if (ClosesAgain && IsOpen && !isCollected && left + 1 < movesWhenTurned) Turn(open: false);
    }

    protected abstract void ShowOpening();
    protected virtual void ShowClosing() { }

    IEnumerator<Wait> Collect()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        yield return Wait.For(Leave());
        RemoveAfterAnimation();
    }

    /// <summary>Out of its cell, and to its target if it has one.</summary>
    protected abstract IEnumerator<Wait> Leave();
}
