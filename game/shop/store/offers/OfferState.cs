namespace Wemble.Shop;

/// <summary>How one offer stands: waiting, active, then finished, bought or not.</summary>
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

    /// <summary>Its end was a mistake.</summary>
    public void GoOn()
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
