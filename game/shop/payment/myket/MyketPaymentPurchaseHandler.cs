namespace Wemble.Shop;

/// <summary>The plug-in's events name no order: one for another product or receipt is a late answer, and is passed over.</summary>
sealed class MyketPaymentPurchaseHandler(MyketBilling billing) : IPurchaseHandler
{
    readonly Pending<PurchaseResult> purchase = new();
    readonly List<(Order Order, Pending<bool> Answer)> consumes = [];
    string productId = "";

    public void RegisterListeners()
    {
        billing.PurchaseSucceeded += Purchased;
        billing.PurchaseFailed += NotPurchased;
        billing.ConsumeSucceeded += Consumed;
        billing.ConsumeFailed += NotConsumed;
    }

    public void UnRegisterListeners()
    {
        billing.PurchaseSucceeded -= Purchased;
        billing.PurchaseFailed -= NotPurchased;
        billing.ConsumeSucceeded -= Consumed;
        billing.ConsumeFailed -= NotConsumed;
    }

    public string NewToken() => "";

    public Task<PurchaseResult> PurchaseInternal(Order order)
    {
        productId = order.Model.ProductId;
        return purchase.For(() => billing.PurchaseProduct(productId), new(null));
    }

    void Purchased(StorePurchase paid)
    {
        Run.Current.Note("On Myket Purchase Success");
        if (paid.sku == productId) purchase.Answer(new(ReceiptModel.PaymentOf(paid)));
    }

    void NotPurchased(string error)
    {
        Run.Current.Note($"On Myket Purchase Failed , Err= {error}");
        bool isCancel = error.Contains(MyketBilling.CancelCode, StringComparison.Ordinal);
        purchase.Answer(new(null, isCancel ? PaymentProcessError.UserCancelled : PaymentProcessError.PurchaseFailed));
    }

    /// <summary>An open order may be consumed while the running one is.</summary>
    public async Task<OrderState> ConsumeInternal(Order order)
    {
        Run.Current.Note("Myket Consume Api Called");
        Run.Current.Note($"ProductId= {order.Model.ProductId}");
        var consume = (Order: order, Answer: new Pending<bool>());
        consumes.Add(consume);
        try { return await consume.Answer.For(() => billing.ConsumeProduct(order.Model.ProductId), false) ? OrderState.Paid : OrderState.Unknown; }
        finally { consumes.Remove(consume); }
    }

    void Consumed(StorePurchase consumed)
    {
        Run.Current.Note("On Myket Consume Success");
        consumes.Find(consume => consume.Order.Receipt?.PurchaseToken == consumed.receipt).Answer?.Answer(true);
    }

    void NotConsumed(string error)
    {
        Run.Current.Note("On Myket Consume Failed");
        foreach (var consume in consumes.ToArray()) consume.Answer.Answer(false);
    }

    public async Task<OrderFate> Ask(Order order) => TestStore.FateOf(await billing.Ask(order), ReceiptModel.PaymentOf);
}
