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

    public void Purchase()
    {
        Purchased.Set();
        Expire();
    }
}
