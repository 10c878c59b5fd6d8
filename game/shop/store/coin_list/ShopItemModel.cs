using System.Text.Json.Serialization;

namespace Wemble.Shop;

/// <summary>A pack of the older coin list, in the server's short names. The subscription card is one too.</summary>
public sealed class ShopItemModel
{
    [JsonPropertyName("coin")] public int coinCount;

    /// <summary>In toman.</summary>
    public int price;
    [JsonPropertyName("dis")] public int displayDiscount;
    [JsonPropertyName("heart_min")] public int infniteHeartMinute;
    [JsonPropertyName("sku")] public string MarketSku = "";
    [JsonPropertyName("item_type")] public string itemType = "";
    [JsonPropertyName("item_name")] public string itemName = "";
    [JsonPropertyName("item_number")] public int itemNumber;

    /// <summary>Which heap, from 1; without one, the coin.</summary>
    [JsonPropertyName("sprite_index")] public int spriteIndex = -1;
    [JsonPropertyName("ant")] public string analyticsType = "";
    [JsonPropertyName("ak")] public string adjustKey = "";
    [JsonPropertyName("aks")] public string adjustKeySecond = "";

    /// <summary>The same in the newer form, which cards and purchases go by.</summary>
    public ShopItemModel_V2 AsSingle() => new()
    {
        id = spriteIndex, price = price, MarketSku = MarketSku, itemNumber = itemNumber,
        rewards = [new(RewardType.Coin, coinCount), new(RewardType.InfiniteHeart, Math.Max(0, infniteHeartMinute))],
        analyticsType = analyticsType, adjustKey = adjustKey, adjustKeySecond = adjustKeySecond,
    };
}
