namespace Wemble.Board;

/// <summary>Rockets, bombs, pinwheels and what touching ones turn into: they work once and are gone.</summary>
public abstract class SpecialItem : CellContent
{
    /// <summary>It works, or has worked.</summary>
    public bool IsFired { get; private set; }

    protected Puppet Looks { get; private set; } = null!;
    protected abstract string PuppetName { get; }

    public override bool IsSpecialItem => true;
    public override bool CanHitBySpecialItem => !IsFired && !IsRecycled && !IsGone;
    public override int BaseSortingLayer => 40;

    protected override void Created()
    {
        base.Created();
        Looks = new SceneObject("looks", Content).Add(new Puppet(PuppetName));  // of its own: hints turn Content, and a rocket lies or stands
    }

    /// <summary>Starts its work, once.</summary>
    protected void Fire()
    {
        if (IsFired) return;
        IsFired = true;
        Begin(Work());
    }

    protected abstract IEnumerator<Wait> Work();

    /// <summary>Held from the first to the last moment of its work: the level isn't decided, and the grass does not spread.</summary>
    protected IDisposable MarkAsWorking() => new Holds(Grid.SpecialsAtWork.Hold(this), Grid.LevelManager.WinLocker.Hold(this));

    sealed record Holds(Lease Special, Lease Decision) : IDisposable
    {
        public void Dispose()
        {
            Special.Dispose();
            Decision.Dispose();
        }
    }
}
