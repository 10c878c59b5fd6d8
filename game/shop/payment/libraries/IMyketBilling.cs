namespace Wemble.Shop;

/// <summary>The library of the store Myket. Its methods return at once, and it replies with events.</summary>
public interface IMyketBilling : IStoreSdk
{
    event Action? BillingSupported;
    event Action<StoreProduct[]>? QuerySucceeded;
    event Action<StoreReceipt>? PurchaseSucceeded, ConsumeSucceeded;

    /// <summary>
    /// Failures, with the store's message. If the player cancelled, it contains <see cref="MyketPaymentPurchaseHandler.CancelCode"/>.
    /// </summary>
    event Action<string>? BillingNotSupported, QueryFailed, PurchaseFailed, ConsumeFailed;

    void Init(string publicKey);
    void QuerySkuDetails(IReadOnlyList<string> skus);
    void PurchaseProduct(string sku);
    void ConsumeProduct(string sku);
}
