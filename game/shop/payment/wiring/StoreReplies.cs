namespace Wemble.Shop;

/// <summary>
/// Waits for a store's replies about orders. A reply that comes when nobody is waiting for it any more still updates the order, however
/// late it comes.
/// </summary>
sealed class StoreReplies(IStoreSdk store)
{
    sealed record ExpectedReply(Order Order, TaskCompletionSource<PurchaseResult> Reply);

    readonly List<ExpectedReply> expectedReplies = [];

    /// <summary>
    /// Sends a request about an order, and waits until <see cref="OnReply"/> or <see cref="OnFailure"/> is called with the reply.
    /// </summary>
    public async Task<PurchaseResult> WaitFor(Order order, Action sendRequest)
    {
        var expected = new ExpectedReply(order, new());
        expectedReplies.Add(expected);
        try
        {
            sendRequest();
            return await store.WaitFor(expected.Reply.Task, resultIfSilent: PurchaseResult.NoReply);
        }
        finally { expectedReplies.Remove(expected); }
    }

    /// <summary>Waits for a reply about an order. A late reply isn't returned any more, but still updates the order.</summary>
    public async Task<PurchaseResult> WaitFor(Order order, Task<PurchaseResult> reply)
    {
        var noReplyYet = new PurchaseResult(PaymentStatus.Unknown);
        var result = await store.WaitFor(reply, resultIfSilent: noReplyYet);
        bool isLate = ReferenceEquals(result, noReplyYet);  // by reference, because a real reply can have the same values
        if (isLate) Run.Current.Watch(ApplyLateReply(order, reply), "a late answer of the store");
        return result;
    }

    async Task ApplyLateReply(Order order, Task<PurchaseResult> reply)
    {
        var lateReply = await reply;
        bool saysNothing = lateReply is null or { Status: PaymentStatus.Unknown };
        if (saysNothing) return;  // OnReply would resume the order, which asks the store again, perhaps forever
        OnReply(order, lateReply!);
    }

    /// <summary>Asks the store whether an order was paid.</summary>
    /// <returns>Null if the store's library can't ask that.</returns>
    public Task<PurchaseResult>? AskAbout(Order order)
    {
        var reply = store.AskAbout(order);
        return reply == null ? null : WaitFor(order, reply);
    }

    /// <param name="order">Null if the order was settled before. Then the reply is ignored.</param>
    public void OnReply(Order? order, PurchaseResult reply)
    {
        if (order == null) return;
        var receiver = expectedReplies.Find(expected => expected.Order.Id == order.Id);
        if (receiver != null && receiver.Reply.TrySetResult(reply)) return;
        // Nobody is waiting for this reply any more.
        Run.Current.Get<OrderJournal>().ApplyReply(order, reply);
        MainContainer.PurchaseHandler?.ResumeOpenOrders();
    }

    /// <summary>
    /// For a failure that doesn't say which order has failed. Everybody who waits gets it as their reply, but no order in the journal
    /// changes, because the failure may belong to another order.
    /// </summary>
    /// <returns>False if nobody was waiting.</returns>
    public bool OnFailure(PurchaseResult failure)
    {
        var receivers = expectedReplies.ToArray();  // a copy, because a receiver may leave the list as soon as it has its reply
        foreach (var receiver in receivers) receiver.Reply.TrySetResult(failure);
        return receivers.Length > 0;
    }
}
