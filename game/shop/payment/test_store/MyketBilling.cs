namespace Wemble.Shop;

/// <summary>Stands in for the store's billing plug-in: it is called, and answers by events.</summary>
sealed class MyketBilling(TestStore store)
{
    public const string Name = "myket", CancelCode = "-1005";

    const string Failure = "The store has failed (response: 6)";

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

    public void PurchaseProduct(string sku) => store.Do(StoreStep.Purchase, () => store.Buy(Name, sku), purchase =>
    {
        if (purchase is { state: StoreState.Paid }) PurchaseSucceeded?.Invoke(purchase);
        else PurchaseFailed?.Invoke(purchase == null ? Failure : $"User canceled. (response: {CancelCode})");
    });

    public void ConsumeProduct(string sku) => store.Do(StoreStep.Consume, () => store.ConsumeProduct(Name, sku), purchase =>
    {
        if (purchase != null) ConsumeSucceeded?.Invoke(purchase);
        else ConsumeFailed?.Invoke(Failure);
    });

    /// <summary>False for a plug-in that can only sell and consume.</summary>
    public bool CanBeAsked => store.CanBeAsked;

    public Task<StorePurchase?> Ask(Order order) => store.Ask(Name, order);
}
