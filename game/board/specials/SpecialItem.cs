namespace Wemble.Board;

/// <summary>Base class of rockets, bombs, pinwheels and their combos. They work once and then leave the board.</summary>
public abstract class SpecialItem : CellContent
{
    /// <summary>Whether the special has begun to clear its cells. It can't fire again.</summary>
    public bool IsFired { get; private set; }

    protected Puppet Puppet { get; private set; } = null!;
    protected abstract string PuppetName { get; }

    public override bool IsSpecialItem => true;
    public override bool CanHitBySpecialItem => !IsFired && !IsLeaving && !IsGone;
    public override int BaseSortingLayer => 40;

    protected override void Created()
    {
        base.Created();
        // The puppet gets an object of its own, because a rocket turns it, while animations such as hints turn Content.
        Puppet = new SceneObject("looks", Content).Add(new Puppet(PuppetName));
    }

    /// <summary>Lets the special clear its cells, unless it has been fired before.</summary>
    protected void Fire()
    {
        if (IsFired) return;
        IsFired = true;
        Begin(ClearCellsAndLeave());
    }

    /// <summary>Clears the cells that this special clears, and removes the special at the end.</summary>
    protected abstract IEnumerator<Wait> ClearCellsAndLeave();

    /// <summary>Until this is disposed, the level can't be won or lost, and grass doesn't grow.</summary>
    protected IDisposable HoldBackLevelEnd() => new WorkLocks(Grid.SpecialsAtWork.Hold(this), Grid.LevelManager.WinLocker.Hold(this));

    sealed record WorkLocks(Lease GrassLock, Lease WinLock) : IDisposable
    {
        public void Dispose()
        {
            GrassLock.Dispose();
            WinLock.Dispose();
        }
    }
}
