using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>What the shop sells, and which of it stands on the first page.</summary>
public sealed class Catalogue(IReadOnlyList<ShopItemModel_V2> products)
{
    const string Folder = "ShopBundlesAndSingles/";

    public IReadOnlyList<ShopItemModel_V2> Bundles { get; } = [.. products.Where(product => product.isBundle).OrderBy(product => product.order)];
    public IReadOnlyList<ShopItemModel_V2> Singles { get; } = [.. products.Where(product => !product.isBundle).OrderBy(product => product.order)];

    public bool IsEmpty => Bundles.Count + Singles.Count == 0;

    /// <summary>The server's list replaces the game's own, even one that can't be read.</summary>
    public static Catalogue InForce() => new(HasRemote ? Remote() : Own());

    public static bool HasRemote => !string.IsNullOrEmpty(ABTestRepository.ShopItemsV2.Json);
    public static List<ShopItemModel_V2> Remote() => ABTestRepository.ShopItemsV2.ReadExpected<List<ShopItemModel_V2>>() ?? [];

    public static List<ShopItemModel_V2> Own() =>
    [
        .. LocalizationUtil.LoadConfigsBasedOnGameID<ShopItemModel_V2>(Folder + "BundleModels/"),
        .. LocalizationUtil.LoadConfigsBasedOnGameID<ShopItemModel_V2>(Folder + "SingleModels/"),
    ];

    /// <summary>Those that name the player's tier, by their priority; then the others.</summary>
    public static List<ShopItemModel_V2> GetFirstPageBundlesBasedOnUserValue(IReadOnlyList<ShopItemModel_V2> collection, int itemCount)
    {
        int tier = SODatabase.GetUserValue();
        return First(collection, itemCount, product => product.userValueFirstPagePriorities?.Find(pair => pair.userValue == tier)?.priorityInFirstPage);
    }

    /// <summary>The same by whether they have ever paid.</summary>
    public static List<ShopItemModel_V2> GetFirstPageBundles(IReadOnlyList<ShopItemModel_V2> collection, int itemCount) => First(collection, itemCount, product =>
        (SODatabase.IsPlayerConverted() ? product.convertedOrderInFirstPage : product.nonConvertedOrderInFirstPage) is > 0 and var place ? place : null);

    static List<ShopItemModel_V2> First(IReadOnlyList<ShopItemModel_V2> collection, int count, Func<ShopItemModel_V2, int?> place) =>
        [.. collection.OrderBy(product => place(product) ?? long.MaxValue).Take(count)];
}
