namespace Wemble.Shop;

/// <summary>The shapes of the older market layer. No purchase of the game goes through it.</summary>
public sealed class BaseMarket
{
    /// <summary>What <see cref="SelectPaymentPopup"/> chose: true is the gateway with its own sheet.</summary>
    public bool IsMainMarket { get; set; }

    /// <param name="ManualConsume">Consume what is left from earlier, and credit it.</param>
    public sealed record MarketRequest(string Sku, double Price = 0, ShopItemModel? Model = null, ShopItemModel_V2? ModelV2 = null, bool ManualConsume = false);

    public sealed record MarketResponse(string Sku, string PurchaseToken);

    /// <param name="Price">As the store writes it.</param>
    public sealed record MarketInfo(string Sku, string Price, string Title = "", string Desc = "", string Type = "");
}
