using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>Packages and steps differ in which of their two prices each service hears: the figures of years are built on that.</summary>
static class OfferReports
{
    public static void Opened() => AnalyticsPref.SaveLastLocation(GameAnalytics.LocationSpecialOffer);

    public static void PackageSold(Sale sale, SOModel model)
    {
        GameAnalytics.SendPurchaseItem((int)model.finalPrice, model.marketSku, model.analyticsType, isFirstPurchase: false);
        AdjustPref.FirstPurchaseCoinSended = true;
        MetrixAnalytics.SendPurchase(model.finalPrice, sale.IsFirst);
        AdjustAnalytics.TrackAdjustRevenueEventBasedOnGame(TokenOf(sale, model), model.marketSku, (float)model.price, sale.IsFirst);
        FirebaseAnalytics.Purchase(model.marketSku, model.analyticsType, (int)model.finalPrice);
        Succeeded(model, model.finalPrice);
    }

    public static void StepTaken(Sale sale, SOModel step)
    {
        if (step.finalPrice > 0)
        {
            SaleReports.Paid(sale, step.analyticsType, step.adjustKey, step.adjustKeySecond);
            return;
        }
        GameAnalytics.SendPurchaseItemNoneValue(sale.IsFirst);
        AdjustAnalytics.SendEvent(TokenOf(sale, step));
    }

    public static void Succeeded(SOModel model, double cost) => AdjustEvents.Purchase<PurchaseSuccessEvent>(Place(model, cost), SinkAndSourceData.Of(model.Goods()));

    public static void Failed(SOModel model, double cost, PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(Place(model, cost));
        SaleReports.NoteFailure(error);
    }

    static string TokenOf(Sale sale, SOModel model) => sale.IsFirst ? model.adjustKey : model.adjustKeySecond;

    static PurchaseAdjustData Place(SOModel model, double cost) =>
        new(PurchasePageName.MetaSpecialIcon, PurchasePageSource.SpecialOffer, PurchasePageType.Button) { SkuName = model.marketSku, ItemCost = (int)cost };
}
