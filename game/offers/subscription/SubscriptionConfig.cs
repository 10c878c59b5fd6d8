using System.Text.Json.Serialization;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// What the subscription card costs and gives, from content/data/SubscriptionCard/ or from the server. The JSON names are those that the
/// server sends. Infinite hearts are in minutes.
/// </summary>
public sealed class SubscriptionConfig
{
    /// <summary>Whether the card is sold at all.</summary>
    [JsonPropertyName("e")] public bool isActive = true;

    /// <summary>The card is sold when the player's level is higher than this.</summary>
    [JsonPropertyName("sl")] public int startLevel = 30;
    [JsonPropertyName("pc")] public int purchaseRewardCoins = 8000;
    [JsonPropertyName("ph")] public int purchaseInfHeart = 720;
    [JsonPropertyName("dh")] public int dailyInfHeart = 30;
    [JsonPropertyName("dc")] public int dailyCoins = 900;

    /// <summary>By how much a claimed gift raises the maximum number of hearts, until the end of the day.</summary>
    [JsonPropertyName("dm")] public int dailyMaxHeartAdd = 1;
    [JsonPropertyName("si")] public ShopItemModel? shopItemModel;

    /// <summary>Writes the card in the form in which the server can send it to a cohort.</summary>
    public string Json() => $"\"subscription\":{StoredJson.Write(this)}";
}
