namespace Wemble.Shop;

/// <summary>Hands out no purchase whose signature is wrong. False or null is any status but success.</summary>
public interface IBazaarClient : IStoreSdk
{
    /// <param name="publicKey">In Base64.</param>
    Task<bool> Connect(string publicKey);

    /// <param name="productIds">Each followed by a comma.</param>
    Task<StoreProduct[]?> GetSkuDetails(string productIds);

    /// <returns>Without a token: the player has cancelled.</returns>
    Task<StoreReceipt?> Purchase(string productId);

    Task<bool> Consume(string purchaseToken);
}
