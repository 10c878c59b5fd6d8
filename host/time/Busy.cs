namespace Wemble.Host;

/// <summary>Counts who keeps something busy. A hold ends with its owner, so it can't stay for ever.</summary>
public sealed class Busy(string name)
{
    readonly List<Lease> holds = [];

    public bool Any => holds.Count > 0;
    public int Count => holds.Count;
    public event Action Changed = () => { };

    /// <summary>Hold it in a routine, never across an await: only routines surely clean up.</summary>
    public Lease Hold(Component owner)
    {
        var lease = new Lease(this, owner);
        holds.Add(lease);
        owner.AddLease(lease);
        Changed();
        return lease;
    }

    internal void End(Lease lease)
    {
        if (holds.Remove(lease)) Changed();
    }

    public override string ToString() => $"{name}: {(Any ? string.Join(", ", holds) : "free")}";
}

/// <summary>One hold of a <see cref="Busy"/>; ends by Dispose, or when its owner falls asleep or goes.</summary>
public sealed class Lease : IDisposable
{
    readonly Busy busy;
    readonly Component owner;

    internal Lease(Busy busy, Component owner)
    {
        this.busy = busy;
        this.owner = owner;
    }

    public void Dispose()
    {
        owner.RemoveLease(this);
        busy.End(this);
    }

    public override string ToString() => owner.GetType().Name;
}
