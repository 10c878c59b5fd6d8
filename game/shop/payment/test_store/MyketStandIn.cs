namespace Wemble.Shop;

/// <summary>The stand-in for the Myket library.</summary>
sealed class MyketStandIn(TestStore store) : IMyketBilling
{
    const string StoreName = "myket";

    const string Failure = "The store has failed (response: 6)";

    public event Action? BillingSupported;
    public event Action<StoreProduct[]>? QuerySucceeded;
    public event Action<StoreReceipt>? PurchaseSucceeded, ConsumeSucceeded;
    public event Action<string>? BillingNotSupported, QueryFailed, PurchaseFailed, ConsumeFailed;

    public void Init(string publicKey) => store.Do(StoreStep.Connect, TestStore.Connect, connection =>
    {
        if (connection != null) BillingSupported?.Invoke();
        else BillingNotSupported?.Invoke(Failure);
    });

    public void QuerySkuDetails(IReadOnlyList<string> skus) =>
        store.Do(StoreStep.Query, () => TestStore.Products(StoreName, skus), products =>
        {
            if (products != null) QuerySucceeded?.Invoke(products);
            else QueryFailed?.Invoke(Failure);
        });

    public void PurchaseProduct(string sku) => store.Do(StoreStep.Purchase, () => store.Buy(StoreName, sku), purchase =>
    {
        if (purchase is { state: StoreState.Paid }) PurchaseSucceeded?.Invoke(purchase.ReceiptForGame);
        else PurchaseFailed?.Invoke(purchase == null ? Failure : $"User canceled. (response: {MyketPaymentPurchaseHandler.CancelCode})");
    });

    public void ConsumeProduct(string sku) => store.Do(StoreStep.Consume, () => store.ConsumeProduct(StoreName, sku), purchase =>
    {
        if (purchase != null) ConsumeSucceeded?.Invoke(purchase.ReceiptForGame);
        else ConsumeFailed?.Invoke(Failure);
    });

    public bool IsSheetOpen => store.IsSheetOpen;
    public Task<PurchaseResult>? AskAbout(Order order) => store.AskAbout(StoreName, order);
}
