namespace Wemble.Shop;

/// <summary>A product's name and price, as the store sends them.</summary>
/// <param name="Price">In the currency of <paramref name="IsoCurrencyCode"/>. Prices of Persian stores are converted to rial.</param>
public sealed record ProductInfo(
    string ProductId, double Price, string IsoCurrencyCode, string IsoCurrencyString = "", string Title = "", string Description = "");
