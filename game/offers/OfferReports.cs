using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// Sends the analytics reports of the packages and of the offer in three steps. Some reports get the price before the discount, others the
/// price after it. Don't change which one: new figures must stay comparable with those of earlier years.
/// </summary>
static class OfferReports
{
    public static void Opened() => AnalyticsPref.SaveLastLocation(GameAnalytics.LocationSpecialOffer);

    public static void PackageSold(Sale sale, SOModel model)
    {
        // isFirstPurchase is false even for a first purchase. Don't change that or any of the prices: new figures must stay comparable with
        // those of earlier years.
        GameAnalytics.SendPurchaseItem((int)model.finalPrice, model.marketSku, model.analyticsType, isFirstPurchase: false);
        AdjustPref.FirstPurchaseCoinSended = true;  // stores that the player has bought something
        MetrixAnalytics.SendPurchase(model.finalPrice, sale.IsFirst);
        AdjustAnalytics.TrackAdjustRevenueEventBasedOnGame(TokenOf(sale, model), model.marketSku, (float)model.price, sale.IsFirst);
        FirebaseAnalytics.Purchase(model.marketSku, model.analyticsType, (int)model.finalPrice);
        ReportSuccess(model, model.finalPrice);
    }

    /// <summary>Reports that the player has taken one of the offer's three steps. Steps can be free.</summary>
    public static void StepTaken(Sale sale, SOModel step)
    {
        if (step.finalPrice > 0)
        {
            SaleReports.Paid(sale, step.analyticsType, step.adjustKey, step.adjustKeySecond);
            return;
        }
        GameAnalytics.SendPurchaseItemNoneValue(sale.IsFirst);  // reports a step that was free
        AdjustAnalytics.SendEvent(TokenOf(sale, step));
    }

    public static void ReportSuccess(SOModel model, double cost) =>
        AdjustEvents.Purchase<PurchaseSuccessEvent>(AdjustDataFor(model, cost), SinkAndSourceData.Of(model.Goods()));

    public static void ReportFailure(SOModel model, double cost, PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(AdjustDataFor(model, cost));
        SaleReports.NoteFailure(error);
    }

    /// <summary>The name of Adjust's event. The player's first purchase has a name of its own.</summary>
    static string TokenOf(Sale sale, SOModel model) => sale.IsFirst ? model.adjustKey : model.adjustKeySecond;

    static PurchaseAdjustData AdjustDataFor(SOModel model, double cost) =>
        new(PurchasePageName.MetaSpecialIcon, PurchasePageSource.SpecialOffer, PurchasePageType.Button)
        {
            SkuName = model.marketSku,
            ItemCost = (int)cost,
        };
}
