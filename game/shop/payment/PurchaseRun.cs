namespace Wemble.Shop;

/// <summary>One purchase: write the order, pay, verify, mark, consume, settle. Wherever it ends early, the order stays open.</summary>
sealed class PurchaseRun(Run run, PaymentController controller, OpenOrders orders, PurchaseModel model)
{
    readonly OrderJournal journal = run.Get<OrderJournal>();

    /// <summary>Kept to the end, even if another becomes the active one meanwhile.</summary>
    readonly PaymentConfigurationModel gateway = controller.Active!;

    /// <summary>Why there is no sale; while it runs, the error of the present step.</summary>
    public PurchaseError Error { get; private set; } = PurchaseError.PurchaseFailed;

    public async Task<Sale?> Go()
    {
        try { return await Sell(); }
        catch (Exception e)
        {
            run.Note($"error in the purchase of '{model.ProductId}': {e}");
            return Error == PurchaseError.PurchaseFailed ? Fail(PaymentProcessError.PurchaseFailed) : null;
        }
        finally { orders.Running = null; }
    }

    async Task<Sale?> Sell()
    {
        if (gateway.PaymentPurchaseHandler is not { } store)
        {
            Error = PurchaseError.DontSupportPurchasing;
            controller.Fail($"{Error}", PaymentProcessError.DoesNotSupportPurchasing);
            return null;
        }
        if (TakeLate() is { } untold) return untold;
        foreach (var open in journal.Open.Where(order => order.Model.ProductId == model.ProductId).ToArray())
        {
            var state = await orders.TakeUp(open);
            if (journal.Open.Contains(open) && StandsInTheWay(open, state)) return Refuse(open, state);
        }
        if (TakeLate() is { } finished) return finished;
        var order = orders.Running = new(model, gateway.Method, store.NewToken(), journal.Buyer);
        return await journal.Write(order) ? await Pay(order, store) : null;
    }

    /// <summary>It is paid, or may be, and the same store would not tell the two apart.</summary>
    bool StandsInTheWay(Order open, OrderState state) =>
        state == OrderState.Paid || (state == OrderState.Unknown && (open.Receipt != null || open.Gateway == gateway.Method));

    Sale? Refuse(Order open, OrderState state)
    {
        if (state == OrderState.Unknown && open.Receipt == null) return Fail(PaymentProcessError.PurchaseFailed);
        Error = open.IsConsuming ? PurchaseError.ConsumeFailed : PurchaseError.VerificationFailed;
        return null;
    }

    /// <summary>The player has paid for this very thing and not been told: his dialog still offers it.</summary>
    Sale? TakeLate()
    {
        var sale = orders.Late.Find(late => late.Model.IsSameAs(model));
        if (sale != null) orders.Late.Remove(sale);
        return sale;
    }

    async Task<Sale?> Pay(Order order, IPurchaseHandler store)
    {
        controller.Note("Starting Purchase");
        var result = await store.PurchaseInternal(order);
        if (result.SuccessModel is not { } payment) return Fail(result.Error);

        Error = PurchaseError.VerificationFailed;
        if (gateway.Verifier != null) controller.Note("Starting Verification");
        if (!await gateway.Accepts(payment)) return Fail(PaymentProcessError.VerificationFailed);

        Error = PurchaseError.ConsumeFailed;
        // A return link proves nothing: only a verified receipt is kept.
        if (!await journal.MarkConsuming(order, store.AskingConsumes ? null : payment.PurchaseReceiptData)) return null;
        controller.Note("Starting Consume");
        var state = await store.ConsumeInternal(order);
        if (state == OrderState.Closed) return Cancel(order);
        if (state != OrderState.Paid) return Fail(PaymentProcessError.ConsumeFailed);
        controller.Note("Calling On Success Delegate");
        return journal.Settle(order);
    }

    Sale? Cancel(Order order)
    {
        journal.Drop(order);
        Error = PurchaseError.PurchaseFailed;
        return Fail(PaymentProcessError.UserCancelled);
    }

    Sale? Fail(PaymentProcessError error)
    {
        controller.Fail($"{error}", error);
        return null;
    }
}
