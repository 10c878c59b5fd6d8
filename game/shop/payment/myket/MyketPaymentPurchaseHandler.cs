namespace Wemble.Shop;

/// <summary>
/// Pays through the Myket library. The library's events name only the product and the receipt, not the order. A request to consume a
/// payment names only the product, too. That is safe, because Myket doesn't sell a product again before the last payment for it is
/// consumed.
/// </summary>
sealed class MyketPaymentPurchaseHandler(IMyketBilling billing) : IPurchaseHandler
{
    /// <summary>The store's error message contains this code if the player has cancelled.</summary>
    public const string CancelCode = "-1005";

    readonly StoreReplies purchaseReplies = new(billing), consumeReplies = new(billing);

    public void RegisterListeners()
    {
        billing.PurchaseSucceeded += OnPurchaseSucceeded;
        billing.PurchaseFailed += OnPurchaseFailed;
        billing.ConsumeSucceeded += OnConsumeSucceeded;
        billing.ConsumeFailed += OnConsumeFailed;
    }

    public void UnRegisterListeners()
    {
        billing.PurchaseSucceeded -= OnPurchaseSucceeded;
        billing.PurchaseFailed -= OnPurchaseFailed;
        billing.ConsumeSucceeded -= OnConsumeSucceeded;
        billing.ConsumeFailed -= OnConsumeFailed;
    }

    /// <summary>The store knows no order tokens.</summary>
    public string NewToken() => "";

    public string VerificationPayloadFor(Order order) => ReceiptModel.PayloadFor(order);

    public Task<PurchaseResult> PurchaseInternal(Order order) =>
        purchaseReplies.WaitFor(order, () => billing.PurchaseProduct(order.Model.ProductId));

    void OnPurchaseSucceeded(StoreReceipt receipt)
    {
        Run.Current.Note("On Myket Purchase Success");
        purchaseReplies.OnReply(OrderOf(receipt), new(PaymentStatus.Paid, new(receipt.Token)));
    }

    static Order? OrderOf(StoreReceipt receipt) =>
        Run.Current.Get<OrderJournal>().FindByReceipt(PaymentMethods.Myket, receipt.ProductId, receipt.Token);

    void OnPurchaseFailed(string error)
    {
        Run.Current.Note($"On Myket Purchase Failed , Err= {error}");
        bool isCancelled = error.Contains(CancelCode, StringComparison.Ordinal);
        purchaseReplies.OnFailure(isCancelled
            ? new(PaymentStatus.Unpaid) { Error = PaymentProcessError.UserCancelled }
            : new(PaymentStatus.Unknown));
    }

    public async Task<PaymentStatus> ConsumeInternal(Order order) => (await Consume(order)).Status;

    Task<PurchaseResult> Consume(Order order)
    {
        Run.Current.Note("Myket Consume Api Called");
        Run.Current.Note($"ProductId= {order.Model.ProductId}");
        return consumeReplies.WaitFor(order, () => billing.ConsumeProduct(order.Model.ProductId));
    }

    void OnConsumeSucceeded(StoreReceipt receipt)
    {
        Run.Current.Note("On Myket Consume Success");
        consumeReplies.OnReply(OrderOf(receipt), new(PaymentStatus.Consumed, new(receipt.Token)));
    }

    void OnConsumeFailed(string error)
    {
        Run.Current.Note("On Myket Consume Failed");
        consumeReplies.OnFailure(new(PaymentStatus.Unknown));
    }

    /// <summary>If the library can't ask about orders, the only way to find out is to consume the payment.</summary>
    public Task<PurchaseResult> AskAbout(Order order) => purchaseReplies.AskAbout(order) ?? Consume(order);
}
