namespace Wemble.Shop;

/// <summary>One purchase: write the order, pay, verify, mark, consume, settle. Wherever it ends early, the order stays open.</summary>
sealed class PurchaseRun(Run run, PaymentController controller, OpenOrders orders, PurchaseModel model)
{
    /// <summary>By the first, whoever was charged knows it from his bank. By the second, who verifies payments has mended the service.</summary>
    static readonly TimeSpan inDoubtFor = TimeSpan.FromMinutes(10), unverifiedFor = TimeSpan.FromDays(1);

    readonly OrderJournal journal = run.Get<OrderJournal>();

    /// <summary>Kept to the end, even if another becomes the active one meanwhile.</summary>
    readonly PaymentConfigurationModel gateway = controller.Active!;

    Order? begun;

    /// <summary>Why there is no sale; while it runs, the error of the present step.</summary>
    public PurchaseError Error { get; private set; } = PurchaseError.PurchaseFailed;

    /// <summary>It was not paid, but its page may still lie open in the browser.</summary>
    public bool IsStillPayable => begun is { Gateway: PaymentMethods.ZarinPal, IsCancelled: false } && journal.Open.Contains(begun);

    /// <summary>The store was not even asked: it may have been paid for the same thing a moment ago.</summary>
    public bool IsHeldBack { get; private set; }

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
        bool isConsuming = false;
        foreach (var open in journal.Open.Where(order => order.Model.ProductId == model.ProductId).ToArray())
        {
            await orders.TakeUp(open);
            if (!journal.Open.Contains(open)) continue;
            if (StandsInTheWay(open, store)) return Refuse(open);
            // Without tokens the store would take one for the other: what it may still have of the first comes with the second.
            if (open is not { Token: "", Receipt: null } || open.Gateway != gateway.Method) continue;
            isConsuming |= open.IsConsuming;
            journal.Drop(open);
        }
        if (TakeLate() is { } finished) return finished;
        var order = begun = orders.Running = new(model, gateway.Method, store.NewToken(), journal.Buyer) { IsConsuming = isConsuming };
        return await journal.Write(order) ? await Pay(order, store) : null;
    }

    /// <summary>It is paid; or it may be, and the same store can't or doesn't tell.</summary>
    bool StandsInTheWay(Order open, IPurchaseHandler store) =>
        open.Receipt != null ? journal.AgeOf(open) < unverifiedFor : open.Gateway == gateway.Method && (open.SeemsPaid || !store.KnowsOrders) && journal.AgeOf(open) < inDoubtFor;

    /// <summary>No failure of the gateway's.</summary>
    Sale? Refuse(Order open)
    {
        controller.Note($"An earlier order of '{model.ProductId}' stands in the way");
        IsHeldBack = open.Receipt == null;
        if (!IsHeldBack) Error = open.IsConsuming ? PurchaseError.ConsumeFailed : PurchaseError.VerificationFailed;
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
        if (!result.IsPaid)
        {
            if (result.IsOver) journal.Drop(order);
            if (result.Late is { } late) orders.AwaitLate(order, late);
            return Fail(result.Error);
        }

        Error = PurchaseError.VerificationFailed;
        order.SeemsPaid = true;
        if (result.Receipt is { } receipt && !await journal.KeepReceipt(order, receipt)) return null;
        if (gateway.Verifier != null) controller.Note("Starting Verification");
        if (await gateway.Verify(order) != OrderState.Paid) return Fail(PaymentProcessError.VerificationFailed);

        Error = PurchaseError.ConsumeFailed;
        if (!await journal.MarkConsuming(order)) return null;
        controller.Note("Starting Consume");
        var state = await store.ConsumeInternal(order);
        if (state is OrderState.Unpaid or OrderState.Closed) return Cancel(order, state);
        if (state != OrderState.Paid) return Fail(PaymentProcessError.ConsumeFailed);
        controller.Note("Calling On Success Delegate");
        return journal.Settle(order);
    }

    Sale? Cancel(Order order, OrderState state)
    {
        if (state == OrderState.Closed) journal.Drop(order);
        else journal.MarkCancelled(order);
        Error = PurchaseError.PurchaseFailed;
        return Fail(PaymentProcessError.UserCancelled);
    }

    Sale? Fail(PaymentProcessError error)
    {
        controller.Fail($"{error}", error);
        return null;
    }
}
