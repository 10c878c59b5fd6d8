namespace Wemble.Shop;

/// <summary>One purchase: write the order, have it paid, verified and consumed, settle it. Wherever it ends early, the order stays open.</summary>
sealed class PurchaseRun(Run run, PaymentController controller, OpenOrders orders, PurchaseModel model)
{
    /// <summary>By the first, whoever was charged knows it from the bank. By the second, who verifies payments has mended the service.</summary>
    static readonly TimeSpan inDoubtFor = TimeSpan.FromMinutes(10), unverifiedFor = TimeSpan.FromDays(1);

    readonly OrderJournal journal = run.Get<OrderJournal>();

    /// <summary>Kept to the end, even if another becomes the active one meanwhile.</summary>
    readonly PaymentConfigurationModel gateway = controller.Active!;

    Order? begun;

    /// <summary>Why there is no sale.</summary>
    public PurchaseError Error { get; private set; } = PurchaseError.PurchaseFailed;

    /// <summary>It was not paid, but its page may still lie open in the browser.</summary>
    public bool IsStillPayable => begun is { Gateway: PaymentMethods.ZarinPal, Stage: OrderStage.Asked };

    /// <summary>The store was not even asked: it may have been paid for the same thing a moment ago.</summary>
    public bool IsHeldBack { get; private set; }

    public async Task<Sale?> Go()
    {
        try { return await Sell(); }
        catch (Exception e)
        {
            run.Note($"error in the purchase of '{model.ProductId}': {e}");
            return Fail(begun is { Stage: OrderStage.Paid } ? PaymentProcessError.ConsumeFailed : PaymentProcessError.PurchaseFailed);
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
            var ended = await orders.TakeUp(open);
            if (!journal.Open.Contains(open)) continue;
            if (journal.AgeOf(open) < HoldsBackFor(open)) return Refuse(open, ended);
        }
        if (TakeLate() is { } finished) return finished;
        // Without tokens the store can't tell them apart, but sells none before the last is consumed: the words of two at most are on their way.
        foreach (var older in journal.Open.Where(IsNameless).SkipLast(1).ToArray()) journal.Drop(older);
        var order = begun = orders.Running = new(model, gateway.Method, store.NewToken(), journal.Buyer);
        if (!await journal.Write(order)) return null;
        controller.Note("Starting Purchase");
        var result = await store.PurchaseInternal(order);
        journal.Hear(order, result);
        if (order.Stage < OrderStage.Paid) return Fail(result.Error);
        var error = await orders.Consume(order, gateway);
        if (journal.Settle(order) is not { } sale) return Fail(error);
        controller.Note("Calling On Success Delegate");
        return sale;
    }

    bool IsNameless(Order open) => open is { Token: "", Receipt: null } && open.Gateway == gateway.Method && open.Model.ProductId == model.ProductId;

    TimeSpan HoldsBackFor(Order open) => open.Stage switch
    {
        OrderStage.Paid => unverifiedFor,
        OrderStage.Asked when open.Gateway == gateway.Method => inDoubtFor,
        _ => default,
    };

    /// <summary>No failure of the gateway's.</summary>
    Sale? Refuse(Order open, PaymentProcessError ended)
    {
        controller.Note($"An earlier order of '{model.ProductId}' stands in the way");
        IsHeldBack = open.Stage == OrderStage.Asked;
        Error = IsHeldBack ? PurchaseError.PurchaseFailed : Told(ended);
        return null;
    }

    /// <summary>The player has paid for this very thing and not been told: the dialog still offers it.</summary>
    Sale? TakeLate()
    {
        var sale = orders.Late.Find(late => late.Model.IsSameAs(model));
        if (sale != null) orders.Late.Remove(sale);
        return sale;
    }

    Sale? Fail(PaymentProcessError error)
    {
        Error = Told(error);
        controller.Fail($"{error}", error);
        return null;
    }

    static PurchaseError Told(PaymentProcessError error) => error switch
    {
        PaymentProcessError.VerificationFailed => PurchaseError.VerificationFailed,
        PaymentProcessError.ConsumeFailed => PurchaseError.ConsumeFailed,
        _ => PurchaseError.PurchaseFailed,
    };
}
