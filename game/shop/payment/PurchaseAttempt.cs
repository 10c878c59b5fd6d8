namespace Wemble.Shop;

/// <summary>
/// One purchase for which the player waits: it stores a new order, lets the player pay, has the payment verified and consumed, and settles
/// the order. If it fails halfway, the order stays open, and <see cref="OpenOrders"/> finishes it later.
/// </summary>
sealed class PurchaseAttempt(Run run, PaymentController controller, OpenOrders orders, PurchaseModel model)
{
    /// <summary>
    /// While nobody knows whether an earlier order was paid, its gateway doesn't sell the same product again for this long. After that,
    /// players can see in their bank account whether they were charged.
    /// </summary>
    static readonly TimeSpan blockingTimeIfUnknown = TimeSpan.FromMinutes(10);

    /// <summary>
    /// While a paid order can't be verified or consumed, the same product isn't sold again for this long. By then the payment service
    /// should have been repaired.
    /// </summary>
    static readonly TimeSpan blockingTimeIfPaid = TimeSpan.FromDays(1);

    readonly OrderJournal journal = run.Get<OrderJournal>();

    /// <summary>The gateway of the whole purchase, even if another gateway becomes the active one meanwhile.</summary>
    readonly PaymentConfigurationModel gateway = controller.Active!;

    /// <summary>Null until the order has been created.</summary>
    Order? order;

    /// <summary>Why the purchase failed.</summary>
    public PurchaseError Error { get; private set; } = PurchaseError.PurchaseFailed;

    /// <summary>Whether the payment page of this order may still be open in the browser, so that the player can pay there.</summary>
    public bool IsStillPayable => order is { Gateway: PaymentMethods.ZarinPal, Stage: OrderStage.PaymentUnknown };

    /// <summary>Whether nothing was sold because the player may have paid for the same product a moment ago.</summary>
    public bool IsBlockedByUnknownPayment { get; private set; }

    /// <returns>Null if the purchase failed. <see cref="Error"/> then says why.</returns>
    public async Task<Sale?> Complete()
    {
        try { return await Sell(); }
        catch (Exception e)
        {
            run.Note($"error in the purchase of '{model.ProductId}': {e}");
            return Fail(order is { Stage: OrderStage.Paid } ? PaymentProcessError.ConsumeFailed : PaymentProcessError.PurchaseFailed);
        }
        finally { orders.OrderInPurchase = null; }
    }

    async Task<Sale?> Sell()
    {
        if (gateway.PaymentPurchaseHandler is not { } store)
        {
            Error = PurchaseError.DontSupportPurchasing;
            controller.Fail($"{Error}", PaymentProcessError.DoesNotSupportPurchasing);
            return null;
        }

        // First finish earlier orders for the same product. If one of them turns out to be paid, the player gets that one and isn't charged
        // again.
        if (TakeUnseenSale() is { } earlierSale) return earlierSale;
        foreach (var openOrder in journal.OpenOrders.Where(open => open.Model.ProductId == model.ProductId).ToArray())
        {
            // A paid order stays open without an error if its gateway can't be used now.
            var resumeError = await orders.Resume(openOrder) ?? PaymentProcessError.ConsumeFailed;
            if (!journal.OpenOrders.Contains(openOrder)) continue;  // it is finished now
            if (journal.AgeOf(openOrder) < BlockingTimeOf(openOrder)) return RefuseBecauseOf(openOrder, resumeError);
        }
        if (TakeUnseenSale() is { } resumedSale) return resumedSale;

        // A store without order tokens can't say which of these orders it means. It never sells a product again before the last payment is
        // consumed, so replies for two orders at most can still come: for the new order and the last one before it.
        foreach (var olderOrder in journal.OpenOrders.Where(IsUnidentifiable).SkipLast(1).ToArray()) journal.Drop(olderOrder);

        // Store the new order before the player can pay for it.
        var newOrder = new Order(model, gateway.Method, store.NewToken(), journal.Buyer);
        order = newOrder;
        orders.OrderInPurchase = newOrder;
        if (!await journal.Add(newOrder)) return null;  // the order couldn't be saved

        controller.Note("Starting Purchase");
        var result = await store.PurchaseInternal(newOrder);
        journal.ApplyReply(newOrder, result);
        if (newOrder.Stage < OrderStage.Paid) return Fail(result.Error);
        var consumeError = await orders.VerifyAndConsume(newOrder, gateway);
        var sale = journal.TrySettle(newOrder);
        if (sale == null) return Fail(consumeError ?? PaymentProcessError.ConsumeFailed);
        controller.Note("Calling On Success Delegate");
        return sale;
    }

    /// <summary>Whether neither a token nor a receipt tells this order from others for the same product.</summary>
    bool IsUnidentifiable(Order openOrder) =>
        openOrder is { Token: "", Receipt: null } && openOrder.Gateway == gateway.Method && openOrder.Model.ProductId == model.ProductId;

    /// <summary>For how long an order blocks further purchases of the same product.</summary>
    TimeSpan BlockingTimeOf(Order openOrder) => openOrder.Stage switch
    {
        OrderStage.Paid => blockingTimeIfPaid,
        OrderStage.PaymentUnknown when openOrder.Gateway == gateway.Method => blockingTimeIfUnknown,
        _ => TimeSpan.Zero,
    };

    /// <summary>
    /// Ends the purchase because of an open order. This is no failure of the gateway, so the gateway stays the active one.
    /// </summary>
    Sale? RefuseBecauseOf(Order openOrder, PaymentProcessError resumeError)
    {
        controller.Note($"An earlier order of '{model.ProductId}' stands in the way");
        IsBlockedByUnknownPayment = openOrder.Stage == OrderStage.PaymentUnknown;
        Error = IsBlockedByUnknownPayment ? PurchaseError.PurchaseFailed : ErrorForCaller(resumeError);
        return null;
    }

    /// <summary>Takes an unseen sale of the same thing: the player has paid, but wasn't told, so the dialog still offers it.</summary>
    Sale? TakeUnseenSale()
    {
        var sale = orders.UnseenSales.Find(unseen => unseen.Model.IsSameAs(model));
        if (sale != null) orders.UnseenSales.Remove(sale);
        return sale;
    }

    Sale? Fail(PaymentProcessError error)
    {
        Error = ErrorForCaller(error);
        controller.Fail($"{error}", error);
        return null;
    }

    static PurchaseError ErrorForCaller(PaymentProcessError error) => error switch
    {
        PaymentProcessError.VerificationFailed => PurchaseError.VerificationFailed,
        PaymentProcessError.ConsumeFailed => PurchaseError.ConsumeFailed,
        _ => PurchaseError.PurchaseFailed,
    };
}
