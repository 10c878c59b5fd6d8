using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Reports purchases that the player makes in an event's dialog to the attribution service.</summary>
static class EventSaleReports
{
    public static void Succeeded(PurchaseModel order) =>
        AdjustEvents.Purchase<PurchaseSuccessEvent>(DataOf(order), SinkAndSourceData.Of(order.Goods));

    public static void Failed(PurchaseModel order) => AdjustEvents.Purchase<PurchaseFailedEvent>(DataOf(order));

    static PurchaseAdjustData DataOf(PurchaseModel order) =>
        SaleReports.AdjustDataFor(order, PurchasePageSource.LiveOps, PurchasePageType.Button);
}
