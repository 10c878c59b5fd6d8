namespace Wemble.Shop;

/// <summary>Is called, and answers by events.</summary>
public interface IMyketBilling : IStoreSdk
{
    event Action? BillingSupported;
    event Action<StoreProduct[]>? QuerySucceeded;
    event Action<StoreReceipt>? PurchaseSucceeded, ConsumeSucceeded;

    /// <summary>With the store's words; a cancel's hold <see cref="MyketPaymentPurchaseHandler.CancelCode"/>.</summary>
    event Action<string>? BillingNotSupported, QueryFailed, PurchaseFailed, ConsumeFailed;

    void Init(string publicKey);
    void QuerySkuDetails(IReadOnlyList<string> skus);
    void PurchaseProduct(string sku);
    void ConsumeProduct(string sku);
}
