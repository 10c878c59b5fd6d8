namespace Wemble.Shop;

/// <summary>Data of the older payment code. The game sells nothing through it any more.</summary>
public sealed class BaseMarket
{
    /// <summary>What the player chose in <see cref="SelectPaymentPopup"/>. True to pay in the game, false to pay in the browser.</summary>
    public bool IsMainMarket { get; set; }

    /// <param name="ManualConsume">
    /// Whether to consume all unfinished payments and give the player their goods, instead of only the last one.
    /// </param>
    public sealed record MarketRequest(
        string Sku, double Price = 0, ShopItemModel? Model = null, ShopItemModel_V2? ModelV2 = null, bool ManualConsume = false);

    public sealed record MarketResponse(string Sku, string PurchaseToken);

    /// <param name="Price">The price with its currency, as the store writes it.</param>
    public sealed record MarketInfo(string Sku, string Price, string Title = "", string Desc = "", string Type = "");
}
