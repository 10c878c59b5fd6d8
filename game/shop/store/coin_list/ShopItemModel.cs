using System.Text.Json.Serialization;

namespace Wemble.Shop;

/// <summary>
/// A coin pack of the older shop (<see cref="ShopPopup"/>). The subscription card uses the same class. The JSON names are those that the
/// server sends.
/// </summary>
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
    [JsonPropertyName("item_number")] public int itemNumber;  // the buyer tier that the player reaches by buying this pack

    /// <summary>The number of the pack's picture, from 1. Without one, the picture is a single coin.</summary>
    [JsonPropertyName("sprite_index")] public int spriteIndex = -1;
    [JsonPropertyName("ant")] public string analyticsType = "";
    [JsonPropertyName("ak")] public string adjustKey = "";  // the name of Adjust's event if it is the player's first purchase
    [JsonPropertyName("aks")] public string adjustKeySecond = "";  // the same for all later purchases

    /// <summary>Converts the pack into a product of the current shop, because cards and purchases need that form.</summary>
    public ShopItemModel_V2 AsSingle() => new()
    {
        id = spriteIndex,
        price = price,
        MarketSku = MarketSku,
        itemNumber = itemNumber,
        rewards = [new(RewardType.Coin, coinCount), new(RewardType.InfiniteHeart, Math.Max(0, infniteHeartMinute))],
        analyticsType = analyticsType,
        adjustKey = adjustKey,
        adjustKeySecond = adjustKeySecond,
    };
}
