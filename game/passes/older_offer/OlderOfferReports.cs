using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>Tells the analytics services which of the three packs the player has taken, and which purchases have failed.</summary>
static class OlderOfferReports
{
    public static void ReportTaken(Sale sale, ProgressiveOfferCardConfig pack)
    {
        AdjustEvents.Purchase<PurchaseSuccessEvent>(AdjustDataFor(sale.Model), SinkAndSourceData.Of(sale.Model.Goods));
        if (pack.finalPrice > 0) SaleReports.Paid(sale, pack.analyticsType, pack.adjustKey, pack.adjustKeySecond);
        else ReportFreePack(sale.IsFirst, pack);
    }

    /// <summary>A free pack is reported as a purchase too, but without revenue.</summary>
    static void ReportFreePack(bool isFirst, ProgressiveOfferCardConfig pack)
    {
        MetrixAnalytics.SendFreePurchase();
        GameAnalytics.SendPurchaseItemNoneValue(isFirst);
        AdjustAnalytics.SendEvent(isFirst ? pack.adjustKey : pack.adjustKeySecond);
    }

    public static void ReportFailure(PurchaseModel model, PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(AdjustDataFor(model));
        SaleReports.Failed(error);
    }

    static PurchaseAdjustData AdjustDataFor(PurchaseModel model) =>
        SaleReports.AdjustDataFor(model, PurchasePageSource.OneTimeOffer, PurchasePageType.Button);
}
