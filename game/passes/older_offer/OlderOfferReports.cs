using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Passes;

static class OlderOfferReports
{
    public static void Taken(Sale sale, ProgressiveOfferCardConfig card)
    {
        AdjustEvents.Purchase<PurchaseSuccessEvent>(Place(sale.Model), SinkAndSourceData.Of(sale.Model.Goods));
        if (card.finalPrice > 0) SaleReports.Paid(sale, card.analyticsType, card.adjustKey, card.adjustKeySecond);
        else Free(sale.IsFirst, card);
    }

    static void Free(bool isFirst, ProgressiveOfferCardConfig card)
    {
        MetrixAnalytics.SendRepeatedPurchase();
        GameAnalytics.SendPurchaseItemNoneValue(isFirst);
        AdjustAnalytics.SendEvent(isFirst ? card.adjustKey : card.adjustKeySecond);
    }

    public static void Failed(PurchaseModel model, PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(Place(model));
        SaleReports.Failed(error);
    }

    static PurchaseAdjustData Place(PurchaseModel model) => SaleReports.AdjustDataFor(model, PurchasePageSource.OneTimeOffer, PurchasePageType.Button);
}
