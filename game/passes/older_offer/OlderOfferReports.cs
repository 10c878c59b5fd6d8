using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>Reports which of the three packs the player has taken, and failed purchases.</summary>
static class OlderOfferReports
{
    public static void ReportTaken(Sale sale, ProgressiveOfferCardConfig card)
    {
        AdjustEvents.Purchase<PurchaseSuccessEvent>(AdjustDataFor(sale.Model), SinkAndSourceData.Of(sale.Model.Goods));
        if (card.finalPrice > 0) SaleReports.Paid(sale, card.analyticsType, card.adjustKey, card.adjustKeySecond);
        else ReportFreePack(sale.IsFirst, card);
    }

    static void ReportFreePack(bool isFirst, ProgressiveOfferCardConfig card)
    {
        MetrixAnalytics.SendRepeatedPurchase();
        GameAnalytics.SendPurchaseItemNoneValue(isFirst);
        AdjustAnalytics.SendEvent(isFirst ? card.adjustKey : card.adjustKeySecond);
    }

    public static void ReportFailure(PurchaseModel model, PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(AdjustDataFor(model));
        SaleReports.Failed(error);
    }

    static PurchaseAdjustData AdjustDataFor(PurchaseModel model) =>
        SaleReports.AdjustDataFor(model, PurchasePageSource.OneTimeOffer, PurchasePageType.Button);
}
