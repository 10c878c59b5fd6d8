using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>What most sellers report of a purchase. Call it where the order is settled.</summary>
public static class SaleReports
{
    /// <summary>For goods that are reported under the place where the player is now, and their sku.</summary>
    public static RewardSource SourceOf(string sku) =>
        new(AnalyticsSourceSinkPref.ItemType, AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2, sku) { CountsHeartHours = true };

    /// <summary>The revenue to all four services; it sets the flag of the first purchase.</summary>
    /// <param name="isShopItem">Adjust counts these in units, and all others in toman.</param>
    public static void Paid(Sale sale, string cart, string firstToken, string laterToken, bool isShopItem = false)
    {
        AdjustPref.FirstPurchaseCoinSended = true;
        var (sku, price) = sale.Model;
        GameAnalytics.SendPurchaseItem(price, sku, cart, sale.IsFirst);
        MetrixAnalytics.SendPurchase(price, sale.IsFirst);
        string token = sale.IsFirst ? firstToken : laterToken;
        Run.Current.Note($"Adjust Event sent: {token}");
        AdjustAnalytics.TrackAdjustRevenueEventBasedOnGame(token, sku, isShopItem ? price / AdjustAnalytics.PricePerUnit : price, sale.IsFirst);
        FirebaseAnalytics.Purchase(sku, cart, price);
    }

    internal static ProductPrice? StorePriceOf(string sku) =>
        MainContainer.PurchaseHandler?.Known(sku) is { } known ? new((decimal)known.Price, known.IsoCurrencyCode) : null;

    /// <summary>The line in the log. Which services hear of a failure differs from seller to seller.</summary>
    public static void NoteFailure(PurchaseError error) => Run.Current.Note(error == PurchaseError.PurchaseFailed ? "purchase failed: " : "consume failed: ");

    /// <summary>The line in the log; Metrix hears of it where the payment itself failed.</summary>
    public static void Failed(PurchaseError error)
    {
        NoteFailure(error);
        if (error == PurchaseError.PurchaseFailed) MetrixAnalytics.SendPurchaseFailed();
    }

    public static PurchaseAdjustData Place(PurchaseModel model, PurchasePageSource source, PurchasePageType type) =>
        new(model.Page, source, type) { SkuName = model.ProductId, ItemCost = model.PriceInToman };
}
