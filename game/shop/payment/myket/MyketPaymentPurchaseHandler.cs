namespace Wemble.Shop;

/// <summary>The plug-in's events name no order, but what is paid has a receipt. It consumes by the product, and sells no second one before.</summary>
sealed class MyketPaymentPurchaseHandler(MyketBilling billing) : IPurchaseHandler
{
    readonly StoreWords purchases = new(), consumes = new();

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
    public string ProofOf(Order order) => ReceiptModel.Of(order);

    public Task<PurchaseResult> PurchaseInternal(Order order) => purchases.Await(order, () => billing.PurchaseProduct(order.Model.ProductId));

    void Purchased(StorePurchase paid)
    {
        Run.Current.Note("On Myket Purchase Success");
        Tell(purchases, OrderState.Paid, paid);
    }

    static void Tell(StoreWords words, OrderState state, StorePurchase paid) =>
        words.Tell(Run.Current.Get<OrderJournal>().OwnerOf(PaymentMethods.Myket, paid.sku, paid.receipt), new(state, new(paid.receipt)));

    void NotPurchased(string error)
    {
        Run.Current.Note($"On Myket Purchase Failed , Err= {error}");
        purchases.TellAll(error.Contains(MyketBilling.CancelCode, StringComparison.Ordinal) ? new(OrderState.Unpaid) { Error = PaymentProcessError.UserCancelled } : new(OrderState.Unknown));
    }

    public async Task<OrderState> ConsumeInternal(Order order) => (await Consume(order)).State;

    Task<PurchaseResult> Consume(Order order)
    {
        Run.Current.Note("Myket Consume Api Called");
        Run.Current.Note($"ProductId= {order.Model.ProductId}");
        return consumes.Await(order, () => billing.ConsumeProduct(order.Model.ProductId));
    }

    void Consumed(StorePurchase consumed)
    {
        Run.Current.Note("On Myket Consume Success");
        Tell(consumes, OrderState.Consumed, consumed);
    }

    void NotConsumed(string error)
    {
        Run.Current.Note("On Myket Consume Failed");
        consumes.TellAll(new(OrderState.Unknown));
    }

    public async Task<PurchaseResult> Ask(Order order) => billing.CanBeAsked ? TestStore.FateOf(await billing.Ask(order)) : await Consume(order);
}
