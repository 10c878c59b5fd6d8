namespace Wemble.Shop;

/// <summary>Brings orders to their end: the running one, and what a kill or a lost answer has left open.</summary>
/// <param name="gatewayOf">Null: that gateway can't be asked now.</param>
sealed class OpenOrders(Run run, Func<PaymentMethods, Task<PaymentConfigurationModel?>> gatewayOf)
{
    /// <summary>The last one after each order, by its id.</summary>
    readonly Dictionary<string, Task<PaymentProcessError>> questions = [];

    Task round = Task.CompletedTask;
    bool isAllAsked;

    OrderJournal Journal => run.Get<OrderJournal>();

    /// <summary>The order of the purchase that is under way.</summary>
    public Order? Running { get; set; }

    /// <summary>Settled with nobody waiting for them, and still to be shown.</summary>
    public List<Sale> Late { get; } = [];

    public bool IsAtWork => !round.IsCompleted;

    /// <summary>Asking again while a round still waits for its turn adds none.</summary>
    public void TakeUpAll()
    {
        if (isAllAsked || Journal.Open.All(order => order == Running)) return;
        isAllAsked = true;
        run.Watch(round = AskAll(round), "the open orders");
    }

    /// <summary>One after the other: a store's library may do one thing at a time.</summary>
    async Task AskAll(Task before)
    {
        await Task.Yield();  // A store may answer at once, and twice: this round must be known by then.
        await before;
        isAllAsked = false;
        foreach (var order in Journal.Open.ToArray()) await TakeUp(order);
    }

    /// <summary>Who buys waits for no other order; where the store is being asked about this one already, that answer will do.</summary>
    /// <returns>Where it ended, if it did not come to its goods.</returns>
    public Task<PaymentProcessError> TakeUp(Order order) =>
        questions.TryGetValue(order.Id, out var known) && !known.IsCompleted ? known : questions[order.Id] = Resume(order);

    async Task<PaymentProcessError> Resume(Order order)
    {
        var error = PaymentProcessError.ConsumeFailed;
        if (order == Running || !Journal.Open.Contains(order)) return error;
        try
        {
            if (order.Stage != OrderStage.Moved && await gatewayOf(order.Gateway) is { PaymentPurchaseHandler: { } store } gateway)
            {
                if (order.Stage < OrderStage.Paid) Journal.Hear(order, await store.Ask(order));
                error = await Consume(order, gateway);
            }
            if (Journal.Settle(order) is { } sale) Late.Add(sale);
        }
        catch (Exception e) { run.Note($"error in the open order of '{order.Model.ProductId}': {e.Message}"); }
        return error;
    }

    /// <summary>Of an order that is paid: the store must hear of the goods before they are given.</summary>
    /// <returns>Where it ended, if the store did not go along.</returns>
    public async Task<PaymentProcessError> Consume(Order order, PaymentConfigurationModel gateway)
    {
        if (order.Stage != OrderStage.Paid || !await Journal.Flush()) return PaymentProcessError.ConsumeFailed;
        if (gateway.Verifier != null) run.Note("PaymentController Starting Verification");
        var state = await gateway.Verify(order);
        bool isVerified = state == OrderState.Paid;
        if (isVerified)
        {
            run.Note("PaymentController Starting Consume");
            state = await gateway.PaymentPurchaseHandler!.ConsumeInternal(order);
        }
        Journal.Hear(order, new(state));
        return isVerified ? PaymentProcessError.ConsumeFailed : PaymentProcessError.VerificationFailed;
    }
}
