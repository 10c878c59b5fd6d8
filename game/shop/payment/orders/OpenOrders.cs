namespace Wemble.Shop;

/// <summary>Brings to an end what a kill or a lost answer has left open: one order at a time, never the running one.</summary>
/// <param name="gatewayOf">Null: that gateway can't be asked now.</param>
sealed class OpenOrders(Run run, Func<PaymentMethods, Task<PaymentConfigurationModel?>> gatewayOf)
{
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
            return OrderState.Unknown;
        }), "the open orders");
    }

    /// <returns>What the store has said of it.</returns>
    public Task<OrderState> TakeUp(Order order) => InTurn(() => Resume(order));

    async Task<OrderState> InTurn(Func<Task<OrderState>> work)
    {
        var before = turn;
        var done = new TaskCompletionSource();
        turn = done.Task;
        try
        {
            await before;
            return await work();
        }
        finally { done.SetResult(); }
    }

    async Task<OrderState> Resume(Order order)
    {
        if (order == Running || !Journal.Open.Contains(order)) return OrderState.Unknown;
        try { return await gatewayOf(order.Gateway) is { PaymentPurchaseHandler: not null } gateway ? await Finish(order, gateway) : OrderState.Unknown; }
        catch (Exception e)
        {
            run.Note($"error in the open order of '{order.Model.ProductId}': {e.Message}");
            return OrderState.Unknown;
        }
    }

    async Task<OrderState> Finish(Order order, PaymentConfigurationModel gateway)
    {
        var store = gateway.PaymentPurchaseHandler!;
        bool wasMarked = order.IsConsuming;
        if (store.AskingConsumes && !await Journal.MarkConsuming(order, order.Receipt)) return OrderState.Unknown;
        var (state, payment) = await store.Ask(order);
        bool isOurs = state switch
        {
            OrderState.Paid => store.AskingConsumes || await Consume(order, gateway, payment!),
            OrderState.Consumed => wasMarked,
            _ => false,
        };
        if (isOurs && Journal.Settle(order) is { } sale) Late.Add(sale);
        else if (state is OrderState.Consumed or OrderState.Closed) Journal.Drop(order);
        return state;
    }

    async Task<bool> Consume(Order order, PaymentConfigurationModel gateway, PurchaseSuccessModel payment) =>
        (order.IsConsuming || await gateway.Accepts(payment))
        && await Journal.MarkConsuming(order, order.Receipt ?? payment.PurchaseReceiptData)
        && await gateway.PaymentPurchaseHandler!.ConsumeInternal(order) == OrderState.Paid;
}
