namespace Wemble.Host;

/// <summary>
/// Counts for how many reasons something is locked or has to wait. Each reason is a <see cref="Lease"/>, which ends at the latest with the
/// component that holds it, so nothing stays locked by mistake.
/// </summary>
public sealed class Busy(string name)
{
    readonly List<Lease> leases = [];

    public bool Any => leases.Count > 0;
    public int Count => leases.Count;
    public event Action Changed = () => { };

    /// <summary>
    /// Makes this busy until the lease ends. Use it in a routine, not in an async method: a routine that is stopped still disposes of the
    /// lease.
    /// </summary>
    public Lease Hold(Component owner)
    {
        var lease = new Lease(this, owner);
        leases.Add(lease);
        owner.AddLease(lease);
        Changed();
        return lease;
    }

    internal void End(Lease lease)
    {
        if (leases.Remove(lease)) Changed();
    }

    public override string ToString() => $"{name}: {(Any ? string.Join(", ", leases) : "free")}";
}

/// <summary>
/// One reason why a <see cref="Busy"/> is busy. It ends when it is disposed of, or when its owner is disabled or destroyed.
/// </summary>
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
