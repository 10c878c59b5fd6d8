using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Shop;

/// <summary>A product of the shop, in the server's short names. Passes, the claw and the fair sell the same record.</summary>
public sealed class ShopItemModel_V2 : IChecked
{
    public string? FindFault() => order > 0 && (rewards.Count == 0 || rewards.Exists(goods => goods.value <= 0)) ? "it sells nothing: \"shop_items\" needs goods with a value" : null;

    public int id;
    [JsonPropertyName("ord")] public int order;

    /// <summary>Its place on the first page for who has never paid, and for who has; 0: none.</summary>
    [JsonPropertyName("ncoifp")] public int nonConvertedOrderInFirstPage;
    [JsonPropertyName("coifp")] public int convertedOrderInFirstPage;
    [JsonPropertyName("uvfpp")] public List<UserValuePriorityPair>? userValueFirstPagePriorities;

    /// <summary>A term, or words as they stand.</summary>
    public string name = "";

    /// <summary>In toman.</summary>
    public int price;
    [JsonPropertyName("dscount")] public int displayDiscount;
    [JsonPropertyName("is_bundle")] public bool isBundle;
    [JsonPropertyName("bs_tag")] public bool isBestSeller;
    [JsonPropertyName("mv_tag")] public bool isMostValued;
    [JsonPropertyName("shop_items")] public List<ShopItemReward> rewards = [];
    [JsonPropertyName("sku")] public string MarketSku = "";

    /// <summary>The tier of buyers that its purchase reaches.</summary>
    [JsonPropertyName("item_number")] public int itemNumber;
    [JsonPropertyName("ant")] public string analyticsType = "";
    [JsonPropertyName("ak")] public string adjustKey = "";
    [JsonPropertyName("aks")] public string adjustKeySecond = "";

    [JsonIgnore] public IReadOnlyList<RewardItem> Goods => [.. rewards.Select(reward => new RewardItem(reward.type, reward.value))];

    /// <summary>Null: it holds none.</summary>
    [JsonIgnore] public int? Coins => rewards.Find(reward => reward.type == RewardType.Coin)?.value;

    [JsonIgnore] public string Picture => Product.PictureOrCoin(isBundle ? $"shop-bundle-{id}" : $"shop-coins-{id}");

    /// <summary>As the shop sells it, with its record, reports and buyer data. Another seller changes what differs: <c>with { Seller = … }</c>.</summary>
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

/// <param name="value">A count; minutes for the infinite kinds.</param>
public sealed record ShopItemReward(RewardType type, int value);

/// <param name="priorityInFirstPage">The smaller comes first.</param>
public sealed record UserValuePriorityPair([property: JsonPropertyName("uv")] int userValue, [property: JsonPropertyName("pifp")] int priorityInFirstPage);
