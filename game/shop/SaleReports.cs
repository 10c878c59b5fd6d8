using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>Analytics reports that most sellers send about a purchase for money.</summary>
public static class SaleReports
{
    /// <summary>Sellers write this line to the log when a purchase is complete.</summary>
    public const string SuccessLogLine = "consume success: ";

    /// <summary>The source that reports name for the goods of a purchase: the place where the player is now, and the sku.</summary>
    public static RewardSource SourceOf(string sku) =>
        new(AnalyticsSourceSinkPref.ItemType, AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2, sku)
        {
            CountsHeartHours = true,
            CountsBoosterHours = true,
        };

    /// <summary>Reports the revenue to all analytics services, and stores that the player has bought something.</summary>
    /// <param name="cart">What sold the product, as the reports name it: an event, an offer or a part of the shop.</param>
    /// <param name="firstPurchaseEvent">The name of Adjust's event if it is the player's first purchase.</param>
    /// <param name="laterPurchaseEvent">The name of Adjust's event for all later purchases.</param>
    /// <param name="sendsDollarsToAdjust">Whether Adjust gets the price in dollars. Otherwise in toman.</param>
    public static void Paid(
        Sale sale, string cart, string firstPurchaseEvent, string laterPurchaseEvent, bool sendsDollarsToAdjust = false)
    {
        AdjustPref.FirstPurchaseCoinSended = true;
        var (sku, priceInToman) = sale.Model;
        GameAnalytics.SendPurchaseItem(priceInToman, sku, cart, sale.IsFirst);
        MetrixAnalytics.SendPurchase(priceInToman, sale.IsFirst);
        string adjustEvent = sale.IsFirst ? firstPurchaseEvent : laterPurchaseEvent;
        Run.Current.Note($"Adjust Event sent: {adjustEvent}");
        float adjustPrice = sendsDollarsToAdjust ? priceInToman / AdjustAnalytics.TomanPerDollar : priceInToman;
        AdjustAnalytics.TrackAdjustRevenueEventBasedOnGame(adjustEvent, sku, adjustPrice, sale.IsFirst);
        FirebaseAnalytics.Purchase(sku, cart, priceInToman);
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
