namespace Wemble.Shop;

/// <summary>
/// Finishes open orders: asks the store whether they were paid, verifies and consumes the payments, and settles them. Orders stay open
/// if the game was closed during a purchase, or if a store's reply was lost.
/// </summary>
/// <param name="gatewayOf">Finds the gateway of an order. Its result is null if that gateway can't be used now.</param>
sealed class OpenOrders(Run run, Func<PaymentMethods, Task<PaymentConfigurationModel?>> gatewayOf)
{
    /// <summary>The last attempt to finish each order, by the order's id.</summary>
    readonly Dictionary<string, Task<PaymentProcessError?>> attempts = [];

    /// <summary>The latest round that <see cref="ResumeAll"/> has started. It may still be waiting for the round before it.</summary>
    Task latestRound = Task.CompletedTask;
    bool isNextRoundPlanned;

    OrderJournal Journal => run.Get<OrderJournal>();

    /// <summary>The order of the purchase for which the player is waiting now. <see cref="PurchaseAttempt"/> finishes it itself.</summary>
    public Order? OrderInPurchase { get; set; }

    /// <summary>Settled orders that the player hasn't been told about yet.</summary>
    public List<Sale> UnseenSales { get; } = [];

    public bool IsBusy => !latestRound.IsCompleted;

    /// <summary>Starts a round, which resumes all open orders. If another round is still running, the new one begins after it.</summary>
    public void ResumeAll()
    {
        if (isNextRoundPlanned) return;
        bool hasOrdersToResume = Journal.OpenOrders.Any(order => order != OrderInPurchase);
        if (!hasOrdersToResume) return;
        isNextRoundPlanned = true;  // ResumeAllAfter resets this flag when the round begins
        latestRound = ResumeAllAfter(latestRound);
        run.Watch(latestRound, "the open orders");
    }

    /// <summary>Resumes the orders one after the other, because a store's library may be able to do only one thing at a time.</summary>
    async Task ResumeAllAfter(Task previousRound)
    {
        // First let ResumeAll store this task in latestRound: a store may answer at once and call ResumeAll again.
        await Task.Yield();
        await previousRound;
        isNextRoundPlanned = false;
        foreach (var order in Journal.OpenOrders.ToArray()) await Resume(order);
    }

    /// <summary>
    /// Tries to finish one order, without waiting for the others. If this order is already being resumed, it waits for that result.
    /// </summary>
    /// <returns>The step that failed, or null.</returns>
    public Task<PaymentProcessError?> Resume(Order order)
    {
        if (attempts.TryGetValue(order.Id, out var runningAttempt) && !runningAttempt.IsCompleted) return runningAttempt;
        var attempt = TryFinish(order);
        attempts[order.Id] = attempt;
        return attempt;
    }

    /// <summary>Finishes the payment of an open order if necessary, and settles the order if the player has paid for it.</summary>
    /// <returns>The step that failed, or null.</returns>
    async Task<PaymentProcessError?> TryFinish(Order order)
    {
        if (order == OrderInPurchase || !Journal.OpenOrders.Contains(order)) return null;
        PaymentProcessError? failedStep = null;
        try
        {
            bool replacesLostGoods = order.Stage == OrderStage.GiveGoodsAgain;  // the player has paid for them before
            if (!replacesLostGoods) failedStep = await FinishPayment(order);
            var sale = Journal.TrySettle(order);  // null if the payment isn't consumed, for example because a step has failed
            if (sale != null) UnseenSales.Add(sale);
        }
        catch (Exception e) { run.Note($"error in the open order of '{order.Model.ProductId}': {e.Message}"); }
        return failedStep;
    }

    /// <summary>Asks the store whether the player has paid, and consumes the payment.</summary>
    /// <returns>The step that failed, or null.</returns>
    async Task<PaymentProcessError?> FinishPayment(Order order)
    {
        var gateway = await gatewayOf(order.Gateway);
        var store = gateway?.PaymentPurchaseHandler;
        if (gateway == null || store == null) return null;  // the store can't be used now
        if (order.Stage < OrderStage.Paid) Journal.ApplyReply(order, await store.AskAbout(order));
        return order.Stage == OrderStage.Paid ? await VerifyAndConsume(order, gateway) : null;
    }

    /// <summary>Lets the gateway verify and consume the payment of a paid order. Only then may the goods be given.</summary>
    /// <returns>The step that failed. Null if the payment is consumed now.</returns>
    public async Task<PaymentProcessError?> VerifyAndConsume(Order order, PaymentConfigurationModel gateway)
    {
        if (order.Stage == OrderStage.Consumed) return null;  // some stores consume the payment during the purchase

        // If the game crashed after the payment was consumed, an order that isn't on the disk would be lost.
        if (!await Journal.Flush()) return PaymentProcessError.ConsumeFailed;

        if (gateway.Verifier != null) run.Note("PaymentController Starting Verification");
        var verification = await gateway.Verify(order);  // a gateway without a Verifier accepts every payment
        if (verification != PaymentStatus.Paid)
        {
            Journal.ApplyReply(order, new(verification));
            return PaymentProcessError.VerificationFailed;
        }

        run.Note("PaymentController Starting Consume");
        var consumption = await gateway.PaymentPurchaseHandler!.ConsumeInternal(order);
        Journal.ApplyReply(order, new(consumption));
        return order.Stage == OrderStage.Consumed ? null : PaymentProcessError.ConsumeFailed;
    }
}
