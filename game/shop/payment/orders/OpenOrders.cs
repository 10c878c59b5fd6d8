namespace Wemble.Shop;

/// <summary>Brings to an end what a kill or a lost answer has left open: one order at a time, never the running one.</summary>
/// <param name="gatewayOf">Null: that gateway can't be asked now.</param>
sealed class OpenOrders(Run run, Func<PaymentMethods, Task<PaymentConfigurationModel?>> gatewayOf)
{
    /// <summary>A page may lie open in the browser for long. A store that is silent for so long will never speak.</summary>
    static readonly TimeSpan payableFor = TimeSpan.FromHours(12), silentFor = TimeSpan.FromDays(60);

    /// <summary>Some verifiers call a payment good also when it is consumed, and its store refuses to do that twice.</summary>
    static readonly TimeSpan consumedWithin = TimeSpan.FromMinutes(10);

    Task turn = Task.CompletedTask;
    bool isAllAsked;

    OrderJournal Journal => run.Get<OrderJournal>();

    /// <summary>The order of the purchase that is under way.</summary>
    public Order? Running { get; set; }

    /// <summary>Settled with nobody waiting for them, and still to be shown.</summary>
    public List<Sale> Late { get; } = [];

    public bool IsAtWork => !turn.IsCompleted;

    /// <summary>Asking again while a round still waits for its turn adds none.</summary>
    public void TakeUpAll()
    {
        if (isAllAsked || Journal.Open.All(order => order == Running)) return;
        isAllAsked = true;
        run.Watch(InTurn(async () =>
        {
            isAllAsked = false;
            foreach (var order in Journal.Open.ToArray()) await Resume(order);
        }), "the open orders");
    }

    public Task TakeUp(Order order) => InTurn(() => Resume(order));

    /// <summary>The store may tell of the payment when the player has long been told that it failed.</summary>
    public void AwaitLate(Order order, Task<PurchaseResult> late) => run.Watch(FollowLate(order, late), "a late answer of the store");

    async Task FollowLate(Order order, Task<PurchaseResult> late)
    {
        var result = await late;
        if (result.IsOver) Journal.Drop(order);
        if (result.Receipt is { } receipt && await Journal.KeepReceipt(order, receipt)) await TakeUp(order);
    }

    async Task InTurn(Func<Task> work)
    {
        var before = turn;
        var done = new TaskCompletionSource();
        turn = done.Task;
        try
        {
            await before;
            await work();
        }
        finally { done.SetResult(); }
    }

    async Task Resume(Order order)
    {
        if (order == Running || !Journal.Open.Contains(order)) return;
        if (order.IsPaid)
        {
            Settle(order);
            return;
        }
        try
        {
            if (await gatewayOf(order.Gateway) is not { PaymentPurchaseHandler: { } store } gateway) return;
            if (order.Receipt == null) await Ask(order, store);
            if (order.Receipt != null) await Deliver(order, gateway, store);
        }
        catch (Exception e) { run.Note($"error in the open order of '{order.Model.ProductId}': {e.Message}"); }
    }

    async Task Ask(Order order, IPurchaseHandler store)
    {
        bool wasMarked = order.IsConsuming;
        if (store.AskingConsumes && !await Journal.MarkConsuming(order)) return;
        var (state, receipt) = await store.Ask(order);
        order.SeemsPaid &= state == OrderState.Unknown;
        // Of a payment whose goods are given the store may not have heard: it sells no second one before.
        if (receipt != null && Journal.HasUsed(receipt)) await store.ConsumeInternal(order with { Receipt = receipt });
        else if (receipt != null) await Journal.KeepReceipt(order, receipt);
        else if (state == OrderState.Paid || (state == OrderState.Consumed && wasMarked)) Settle(order);
        else if (state is OrderState.Consumed or OrderState.Closed || Journal.IsOver(order, state == OrderState.Unpaid ? payableFor : silentFor)) Journal.Drop(order);
    }

    /// <summary>It is paid. Where a consume was sent and its answer lost, the verifier knows whether it has arrived.</summary>
    async Task Deliver(Order order, PaymentConfigurationModel gateway, IPurchaseHandler store)
    {
        bool wasMarked = order.IsConsuming;
        var state = await gateway.Verify(order);
        bool isOurs = state switch
        {
            OrderState.Paid => await Consume(order, store) || (wasMarked && Journal.AgeOf(order) > consumedWithin),
            OrderState.Consumed or OrderState.Closed => wasMarked,
            _ => false,
        };
        if (isOurs) Settle(order);
        else if (state == OrderState.Consumed) Journal.Drop(order);
    }

    async Task<bool> Consume(Order order, IPurchaseHandler store) => await Journal.MarkConsuming(order) && await store.ConsumeInternal(order) == OrderState.Paid;

    void Settle(Order order)
    {
        if (Journal.Settle(order) is { } sale) Late.Add(sale);
    }
}
