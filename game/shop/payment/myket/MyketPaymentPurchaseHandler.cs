namespace Wemble.Shop;

/// <summary>The plug-in's events name no order, but what is paid has a receipt. It consumes by the product, and sells no second one before.</summary>
sealed class MyketPaymentPurchaseHandler(IMyketBilling billing) : IPurchaseHandler
{
    public const string CancelCode = "-1005";

    readonly StoreWords purchases = new(billing), consumes = new(billing);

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

    void Purchased(StoreReceipt paid)
    {
        Run.Current.Note("On Myket Purchase Success");
        Tell(purchases, OrderState.Paid, paid);
    }

    static void Tell(StoreWords words, OrderState state, StoreReceipt paid) =>
        words.Tell(Run.Current.Get<OrderJournal>().OwnerOf(PaymentMethods.Myket, paid.ProductId, paid.Token), new(state, new(paid.Token)));

    void NotPurchased(string error)
    {
        Run.Current.Note($"On Myket Purchase Failed , Err= {error}");
        purchases.TellAll(error.Contains(CancelCode, StringComparison.Ordinal) ? new(OrderState.Unpaid) { Error = PaymentProcessError.UserCancelled } : new(OrderState.Unknown));
    }

    public async Task<OrderState> ConsumeInternal(Order order) => (await Consume(order)).State;

    Task<PurchaseResult> Consume(Order order)
    {
        Run.Current.Note("Myket Consume Api Called");
        Run.Current.Note($"ProductId= {order.Model.ProductId}");
        return consumes.Await(order, () => billing.ConsumeProduct(order.Model.ProductId));
    }

    void Consumed(StoreReceipt consumed)
    {
        Run.Current.Note("On Myket Consume Success");
        Tell(consumes, OrderState.Consumed, consumed);
    }

    void NotConsumed(string error)
    {
        Run.Current.Note("On Myket Consume Failed");
        consumes.TellAll(new(OrderState.Unknown));
    }

    public Task<PurchaseResult> Ask(Order order) => purchases.Ask(order) ?? Consume(order);
}
