namespace Wemble.Shop;

/// <summary>What the store says about a product.</summary>
/// <param name="Price">In the store's currency; the Persian stores count in rial.</param>
public sealed record ProductInfo(string ProductId, double Price, string IsoCurrencyCode, string IsoCurrencyString = "", string Title = "", string Description = "");
