namespace Wemble.Shop;

/// <summary>What a store says of its orders: to whoever waits for it, and else to the order itself, however late it comes.</summary>
sealed class StoreWords(IStoreSdk store)
{
    readonly List<(Order Order, TaskCompletionSource<PurchaseResult> Answer)> waiting = [];

    /// <summary>For a library that answers by events.</summary>
    public async Task<PurchaseResult> Await(Order order, Action ask)
    {
        var mine = (order, new TaskCompletionSource<PurchaseResult>());
        waiting.Add(mine);
        try
        {
            ask();
            return await store.Await(mine.Item2.Task, PurchaseResult.Silence);
        }
        finally { waiting.Remove(mine); }
    }

    /// <summary>For a call that ends with the store's answer.</summary>
    public async Task<PurchaseResult> Await(Order order, Task<PurchaseResult> answer)
    {
        var silence = new PurchaseResult(OrderState.Unknown);  // another than one that the library answers with
        var word = await store.Await(answer, silence);
        if (ReferenceEquals(word, silence)) Run.Current.Watch(Follow(), "a late answer of the store");
        return word;

        async Task Follow()
        {
            // Nothing new, or the store would be asked about its open orders again and again.
            if (await answer is { State: not OrderState.Unknown } late) Tell(order, late);
        }
    }

    /// <returns>Null: the store's library has no such question.</returns>
    public Task<PurchaseResult>? Ask(Order order) => store.Ask(order) is { } answer ? Await(order, answer) : null;

    /// <param name="order">Null: it is settled, and this is old news.</param>
    public void Tell(Order? order, PurchaseResult word)
    {
        if (order == null || waiting.Find(one => one.Order.Id == order.Id).Answer?.TrySetResult(word) == true) return;
        Run.Current.Get<OrderJournal>().Hear(order, word);
        MainContainer.PurchaseHandler?.TakeUpOpenOrders();
    }

    /// <summary>A failure that names no order ends the waiting, and nothing else: it may have been another's.</summary>
    /// <returns>False: nobody waits.</returns>
    public bool TellAll(PurchaseResult failure)
    {
        var told = waiting.ToArray();
        foreach (var (_, answer) in told) answer.TrySetResult(failure);
        return told.Length > 0;
    }
}
