using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>The shop's products: bundles, and singles (coin packs). It also chooses which of them the first page shows.</summary>
public sealed class Catalogue(IReadOnlyList<ShopItemModel_V2> products)
{
    const string Folder = "ShopBundlesAndSingles/";

    public IReadOnlyList<ShopItemModel_V2> Bundles { get; } =
        [.. products.Where(product => product.isBundle).OrderBy(product => product.order)];

    public IReadOnlyList<ShopItemModel_V2> Singles { get; } =
        [.. products.Where(product => !product.isBundle).OrderBy(product => product.order)];

    public bool IsEmpty => Bundles.Count + Singles.Count == 0;

    /// <summary>
    /// Loads the server's products, if it has sent any, or else the built-in ones. The shop is empty if the server's list can't be read.
    /// </summary>
    public static Catalogue LoadCurrent() => new(HasServerProducts ? ServerProducts() : BuiltInProducts());

    public static bool HasServerProducts => !string.IsNullOrEmpty(ABTestRepository.ShopItemsV2.Json);
    public static List<ShopItemModel_V2> ServerProducts() => ABTestRepository.ShopItemsV2.ReadExpected<List<ShopItemModel_V2>>() ?? [];

    public static List<ShopItemModel_V2> BuiltInProducts() =>
    [
        .. LocalizationUtil.LoadConfigsBasedOnGameID<ShopItemModel_V2>(Folder + "BundleModels/"),
        .. LocalizationUtil.LoadConfigsBasedOnGameID<ShopItemModel_V2>(Folder + "SingleModels/"),
    ];

    /// <summary>
    /// Chooses the first page's products from a list of bundles or of singles. Each product has a place for each buyer tier. Those without
    /// a place for the player's tier come last.
    /// </summary>
    public static List<ShopItemModel_V2> GetFirstPageBundlesBasedOnUserValue(IReadOnlyList<ShopItemModel_V2> collection, int itemCount)
    {
        int tier = SODatabase.GetUserValue();
        return TakeFirst(collection, itemCount, PlaceOf);

        int? PlaceOf(ShopItemModel_V2 product) =>
            product.userValueFirstPagePriorities?.Find(pair => pair.userValue == tier)?.priorityInFirstPage;
    }

    /// <summary>
    /// Chooses the first page's products from a list of bundles or of singles. Each product has one place for players who have paid before
    /// (converted players) and another for all others. Those without a place come last.
    /// </summary>
    public static List<ShopItemModel_V2> GetFirstPageBundles(IReadOnlyList<ShopItemModel_V2> collection, int itemCount)
    {
        return TakeFirst(collection, itemCount, PlaceOf);

        static int? PlaceOf(ShopItemModel_V2 product)
        {
            int place = SODatabase.IsPlayerConverted() ? product.convertedOrderInFirstPage : product.nonConvertedOrderInFirstPage;
            return place > 0 ? place : null;
        }
    }

    /// <param name="placeOf">The product's place on the first page. Null if it has none: then it comes after all others.</param>
    static List<ShopItemModel_V2> TakeFirst(IReadOnlyList<ShopItemModel_V2> collection, int count, Func<ShopItemModel_V2, int?> placeOf) =>
        [.. collection.OrderBy(product => placeOf(product) ?? long.MaxValue).Take(count)];
}
