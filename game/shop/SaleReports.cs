using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>Analytics reports that most sellers send about a purchase for money. Sellers call them when an order is settled.</summary>
public static class SaleReports
{
    /// <summary>The source that reports name for the goods of a purchase: the place where the player is now, and the sku.</summary>
    public static RewardSource SourceOf(string sku) =>
        new(AnalyticsSourceSinkPref.ItemType, AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2, sku)
        {
            CountsHeartHours = true,
        };

    /// <summary>Reports the revenue to all analytics services, and stores that the player has paid at least once.</summary>
    /// <param name="firstToken">The name of Adjust's event if it is the player's first purchase.</param>
    /// <param name="laterToken">The name of Adjust's event for all later purchases.</param>
    /// <param name="isShopItem">
    /// True for shop items, also those of other sellers. For Adjust the game converts their prices from toman to dollars. It has always
    /// reported all other prices in toman.
    /// </param>
    public static void Paid(Sale sale, string cart, string firstToken, string laterToken, bool isShopItem = false)
    {
        AdjustPref.FirstPurchaseCoinSended = true;  // stores that the player has bought something
        var (sku, price) = sale.Model;
        GameAnalytics.SendPurchaseItem(price, sku, cart, sale.IsFirst);
        MetrixAnalytics.SendPurchase(price, sale.IsFirst);
        string token = sale.IsFirst ? firstToken : laterToken;
        Run.Current.Note($"Adjust Event sent: {token}");
        float adjustPrice = isShopItem ? price / AdjustAnalytics.TomanPerDollar : price;
        AdjustAnalytics.TrackAdjustRevenueEventBasedOnGame(token, sku, adjustPrice, sale.IsFirst);
        FirebaseAnalytics.Purchase(sku, cart, price);
    }

    /// <returns>Null if the active store has sent no price for the product.</returns>
    internal static ProductPrice? StorePriceOf(string sku)
    {
        var product = MainContainer.PurchaseHandler?.FindProductInfo(sku);
        return product == null ? null : new((decimal)product.Price, product.IsoCurrencyCode);
    }

    /// <summary>Only writes the failure to the log. Each seller decides which analytics services it reports a failure to.</summary>
    public static void NoteFailure(PurchaseError error) =>
        Run.Current.Note(error == PurchaseError.PurchaseFailed ? "purchase failed: " : "consume failed: ");

    /// <summary>Writes the failure to the log, and reports it to Metrix if the payment itself failed.</summary>
    public static void Failed(PurchaseError error)
    {
        NoteFailure(error);
        if (error == PurchaseError.PurchaseFailed) MetrixAnalytics.SendPurchaseFailed();
    }

    public static PurchaseAdjustData AdjustDataFor(PurchaseModel model, PurchasePageSource source, PurchasePageType type) =>
        new(model.Page, source, type) { SkuName = model.ProductId, ItemCost = model.PriceInToman };
}
