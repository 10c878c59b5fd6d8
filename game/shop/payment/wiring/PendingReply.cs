namespace Wemble.Shop;

/// <summary>Waits for a reply that a store's library sends as an event. Replies that come when nobody is waiting are ignored.</summary>
sealed class PendingReply<T>(IStoreSdk store)
{
    TaskCompletionSource<T>? waiting;

    /// <param name="sendRequest">Sends the request to the store, which may reply before this call returns.</param>
    /// <param name="resultIfSilent">The result if the store doesn't answer in time.</param>
    public async Task<T> WaitFor(Action sendRequest, T resultIfSilent)
    {
        var ownWait = new TaskCompletionSource<T>();
        waiting = ownWait;
        try
        {
            sendRequest();
            return await store.WaitFor(ownWait.Task, resultIfSilent);
        }
        finally
        {
            if (waiting == ownWait) waiting = null;  // unless a later request is waiting now
        }
    }

    /// <summary>Call it when the store's reply has come.</summary>
    public void SetReply(T reply)
    {
        var receiver = waiting;
        waiting = null;
        receiver?.SetResult(reply);
    }
}
