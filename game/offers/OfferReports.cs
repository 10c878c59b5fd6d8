using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// Sends the analytics reports of the packages and of the offer in three steps. Some reports get the price before the discount
/// (<see cref="SOModel.price"/>), others the price after it (<see cref="SOModel.finalPrice"/>). Don't change which one: new figures must
/// stay comparable with those of earlier years.
/// </summary>
static class OfferReports
{
    /// <summary>Called when an offer's dialog opens. Reports of purchases then name the offer as the place where the player was.</summary>
    public static void Opened() => AnalyticsPref.SaveLastLocation(GameAnalytics.LocationSpecialOffer);

    public static void PackageSold(Sale sale, SOModel model)
    {
        // Two values stay as in earlier years, so that the figures stay comparable: isFirstPurchase is always false, and Adjust's
        // revenue event gets the price before the discount.
        GameAnalytics.SendPurchaseItem((int)model.finalPrice, model.marketSku, model.analyticsType, isFirstPurchase: false);
        AdjustPref.FirstPurchaseCoinSended = true;  // stores that the player has bought something
        MetrixAnalytics.SendPurchase(model.finalPrice, sale.IsFirst);
        AdjustAnalytics.TrackAdjustRevenueEventBasedOnGame(AdjustTokenOf(sale, model), model.marketSku, (float)model.price, sale.IsFirst);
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
        AdjustAnalytics.SendEvent(AdjustTokenOf(sale, step));
    }

    public static void ReportSuccess(SOModel model, double cost) =>
        AdjustEvents.Purchase<PurchaseSuccessEvent>(AdjustDataFor(model, cost), SinkAndSourceData.Of(model.Goods()));

    public static void ReportFailure(SOModel model, double cost, PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(AdjustDataFor(model, cost));
        SaleReports.NoteFailure(error);
    }

    /// <summary>The token of the event in Adjust. The player's first purchase has a token of its own.</summary>
    static string AdjustTokenOf(Sale sale, SOModel model) => sale.IsFirst ? model.adjustKey : model.adjustKeySecond;

    static PurchaseAdjustData AdjustDataFor(SOModel model, double cost) =>
        new(PurchasePageName.MetaSpecialIcon, PurchasePageSource.SpecialOffer, PurchasePageType.Button)
        {
            SkuName = model.marketSku,
            ItemCost = (int)cost,
        };
}
