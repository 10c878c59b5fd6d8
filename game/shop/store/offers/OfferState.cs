namespace Wemble.Shop;

/// <summary>
/// The saved state of an offer. An offer waits until it becomes active, and it is finished when it is bought or its time is over.
/// </summary>
public sealed record OfferState(StoredCount Active, StoredCount Purchased, StoredCount Finished, StoredTime Start)
{
    public void Activate()
    {
        Active.Set();
        Start.SetNow();
    }

    public void Expire()
    {
        Active.Reset();
        Finished.Set();
    }

    /// <summary>
    /// Makes an expired offer active again, with its old start. For offers that expired only because the clock was wrong.
    /// </summary>
    public void Reactivate()
    {
        Finished.Reset();
        Active.Set();
    }

    public void Purchase()
    {
        Purchased.Set();
        Expire();
    }
}
