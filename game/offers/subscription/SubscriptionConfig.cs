using System.Text.Json.Serialization;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>The subscription card, in the server's short names: content/data/SubscriptionCard/. Hearts count minutes.</summary>
public sealed class SubscriptionConfig
{
    [JsonPropertyName("e")] public bool isActive = true;

    /// <summary>It is sold above this level.</summary>
    [JsonPropertyName("sl")] public int startLevel = 30;
    [JsonPropertyName("pc")] public int purchaseRewardCoins = 8000;
    [JsonPropertyName("ph")] public int purchaseInfHeart = 720;
    [JsonPropertyName("dh")] public int dailyInfHeart = 30;
    [JsonPropertyName("dc")] public int dailyCoins = 900;

    /// <summary>More hearts at most, from a claim to the end of its day. Only the game's own file counts for it.</summary>
    [JsonPropertyName("dm")] public int dailyMaxHeartAdd = 1;
    [JsonPropertyName("si")] public ShopItemModel? shopItemModel;

    /// <summary>What to write into the configuration of a group of players, so that they get this one.</summary>
    public string Json() => $"\"subscription\":{StoredJson.Write(this)}";
}
