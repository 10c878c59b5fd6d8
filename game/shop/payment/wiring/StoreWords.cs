namespace Wemble.Shop;

/// <summary>What a store says of its orders: to whoever waits for it, and else to the order itself, however late it comes.</summary>
sealed class StoreWords
{
    readonly List<(Order Order, TaskCompletionSource<PurchaseResult> Answer)> waiting = [];

    static PurchaseResult Silence { get; } = new(OrderState.Unknown);

    public async Task<PurchaseResult> Await(Order order, Action ask)
    {
        var mine = (order, new TaskCompletionSource<PurchaseResult>());
        waiting.Add(mine);
        try
        {
            ask();
            return await Run.Current.Get<TestStore>().Patiently(mine.Item2.Task, Silence);
        }
        finally { waiting.Remove(mine); }
    }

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
