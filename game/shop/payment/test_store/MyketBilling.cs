namespace Wemble.Shop;

/// <summary>Stands in for the store's billing plug-in: it is called, and answers by events.</summary>
sealed class MyketBilling(TestStore store)
{
    public const string Name = "myket", CancelCode = "-1005";

    const string Failure = "The store has failed (response: 6)";

    /// <summary>Receipts by product: the plug-in consumes by the product's id.</summary>
    readonly Dictionary<string, string> owned = [];

    public event Action? BillingSupported;
    public event Action<StoreProduct[]>? QuerySucceeded;
    public event Action<StorePurchase>? PurchaseSucceeded, ConsumeSucceeded;
    public event Action<string>? BillingNotSupported, QueryFailed, PurchaseFailed, ConsumeFailed;

    public void Init() => store.Do(StoreStep.Connect, TestStore.Connect, connection =>
    {
        if (connection != null) BillingSupported?.Invoke();
        else BillingNotSupported?.Invoke(Failure);
    });

    public void QuerySkuDetails(IReadOnlyList<string> skus) => store.Do(StoreStep.Query, () => TestStore.Products(Name, skus), products =>
    {
        if (products != null) QuerySucceeded?.Invoke(products);
        else QueryFailed?.Invoke(Failure);
    });

    public void PurchaseProduct(string sku) => store.Do(StoreStep.Purchase, async () => Own(await store.Buy(Name, sku)), purchase =>
    {
        if (purchase is { state: StoreState.Paid }) PurchaseSucceeded?.Invoke(purchase);
        else PurchaseFailed?.Invoke(purchase == null ? Failure : $"User canceled. (response: {CancelCode})");
    });

    public void ConsumeProduct(string sku) => store.Do(StoreStep.Consume, () => TestStore.Consume(Name, owned.GetValueOrDefault(sku, "")), purchase =>
    {
        if (purchase != null) ConsumeSucceeded?.Invoke(purchase);
        else ConsumeFailed?.Invoke(Failure);
    });

    public async Task<StorePurchase?> Ask(Order order) => Own(await store.Ask(Name, order));

    StorePurchase? Own(StorePurchase? purchase)
    {
        if (purchase is { state: StoreState.Paid }) owned[purchase.sku] = purchase.receipt;
        return purchase;
    }
}
