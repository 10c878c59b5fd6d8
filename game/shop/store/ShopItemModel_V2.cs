using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Shop;

/// <summary>
/// A product of the shop. Passes and some events sell their products in the same form. The JSON names are those that the server sends.
/// </summary>
public sealed class ShopItemModel_V2 : IChecked
{
    public string? FindFault()
    {
        if (order <= 0) return null;  // a product of a pass or an event, which may have no rewards here
        bool sellsNothing = rewards.Count == 0 || rewards.Exists(goods => goods.value <= 0);
        return sellsNothing ? "it sells nothing: \"shop_items\" needs goods with a value" : null;
    }

    public int id;

    /// <summary>The product's place among the shop's bundles or singles, from 1. 0 if a pass or an event sells it.</summary>
    [JsonPropertyName("ord")] public int order;

    /// <summary>The product's place on the first page, for players who have never paid. 0 for none.</summary>
    [JsonPropertyName("ncoifp")] public int nonConvertedOrderInFirstPage;

    /// <summary>The product's place on the first page, for players who have paid before. 0 for none.</summary>
    [JsonPropertyName("coifp")] public int convertedOrderInFirstPage;
    [JsonPropertyName("uvfpp")] public List<UserValuePriorityPair>? userValueFirstPagePriorities;

    /// <summary>The key of a translated text, or the text itself.</summary>
    public string name = "";

    /// <summary>In toman.</summary>
    public int price;
    [JsonPropertyName("dscount")] public int displayDiscount;
    [JsonPropertyName("is_bundle")] public bool isBundle;
    [JsonPropertyName("bs_tag")] public bool isBestSeller;
    [JsonPropertyName("mv_tag")] public bool isMostValued;
    [JsonPropertyName("shop_items")] public List<ShopItemReward> rewards = [];
    [JsonPropertyName("sku")] public string MarketSku = "";

    /// <summary>The buyer tier that the player reaches by buying this product.</summary>
    [JsonPropertyName("item_number")] public int itemNumber;
    [JsonPropertyName("ant")] public string analyticsType = "";
    [JsonPropertyName("ak")] public string adjustKey = "";  // the name of Adjust's event if it is the player's first purchase
    [JsonPropertyName("aks")] public string adjustKeySecond = "";  // the same for all later purchases

    [JsonIgnore] public IReadOnlyList<RewardItem> Goods => [.. rewards.Select(reward => new RewardItem(reward.type, reward.value))];

    /// <summary>Null if the product contains no coins.</summary>
    [JsonIgnore] public int? Coins => rewards.Find(reward => reward.type == RewardType.Coin)?.value;

    [JsonIgnore] public string Picture => Product.PictureOrCoin(isBundle ? $"shop-bundle-{id}" : $"shop-coins-{id}");

    /// <summary>
    /// Describes the purchase of this product in the shop. Other sellers change what is different for them: <c>ToPurchase() with { Seller =
    /// … }</c>.
    /// </summary>
    public PurchaseModel ToPurchase(PurchasePageName page = default) => new(MarketSku, price)
    {
        Goods = Goods,
        Source = SaleReports.SourceOf(MarketSku),
        Origin = PurchaseOriginType.Shop,
        Seller = ShopSeller.Kind,
        Data = StoredJson.Write(new ShopSeller.Details(itemNumber, analyticsType, adjustKey, adjustKeySecond)),
        Page = page,
    };

    public void PrintJsonInConsole() => Run.Current.Note(StoredJson.Write(this));
}

/// <param name="value">How many, or how many minutes for infinite rewards.</param>
public sealed record ShopItemReward(RewardType type, int value);

/// <summary>A product's place on the shop's first page, for players of one buyer tier.</summary>
/// <param name="userValue">The buyer tier.</param>
/// <param name="priorityInFirstPage">The smallest number comes first.</param>
public sealed record UserValuePriorityPair(
    [property: JsonPropertyName("uv")] int userValue, [property: JsonPropertyName("pifp")] int priorityInFirstPage);
