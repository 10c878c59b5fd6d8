namespace Wemble.Shop;

/// <summary>A product's name and price, as the store sends them.</summary>
/// <param name="Price">In the store's currency. For Persian stores that is rial.</param>
public sealed record ProductInfo(
    string ProductId, double Price, string IsoCurrencyCode, string IsoCurrencyString = "", string Title = "", string Description = "");
