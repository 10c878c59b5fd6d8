namespace Wemble.Shop;

/// <summary>What the store says about a product.</summary>
/// <param name="Price">In the store's currency; the Persian store counts in rial.</param>
public sealed record ProductInfo(double Price, string IsoCurrencyCode);

/// <summary>The store that sells for real money.</summary>
public interface IPurchaseHandler
{
    bool IsInitialized { get; }

    /// <summary>Null where the store doesn't know the product.</summary>
    ProductInfo? GetProductInfo(string sku);
}
