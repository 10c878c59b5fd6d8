namespace Wemble.Shop;

/// <summary>
/// The library of the store Cafe Bazaar. It must check the signature of each purchase, and must not return a purchase with a wrong one.
/// Results are false or null if the store refused or didn't answer.
/// </summary>
public interface IBazaarClient : IStoreSdk
{
    /// <param name="publicKey">The key with which signatures are checked, in Base64.</param>
    Task<bool> Connect(string publicKey);

    /// <param name="productIds">The ids in one text, each followed by a comma.</param>
    Task<StoreProduct[]?> GetSkuDetails(string productIds);

    /// <returns>A receipt without a token if the player has cancelled.</returns>
    Task<StoreReceipt?> Purchase(string productId);

    Task<bool> Consume(string purchaseToken);
}
