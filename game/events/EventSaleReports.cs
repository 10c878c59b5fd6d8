using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Reports purchases that the player makes in an event's dialog to the attribution service.</summary>
static class EventSaleReports
{
    public static void Succeeded(PurchaseModel order, PurchasePageType type = PurchasePageType.Button) =>
        AdjustEvents.Purchase<PurchaseSuccessEvent>(DataOf(order, type), SinkAndSourceData.Of(order.Goods));

    public static void Failed(PurchaseModel order, PurchasePageType type = PurchasePageType.Button) =>
        AdjustEvents.Purchase<PurchaseFailedEvent>(DataOf(order, type));

    static PurchaseAdjustData DataOf(PurchaseModel order, PurchasePageType type) =>
        SaleReports.AdjustDataFor(order, PurchasePageSource.LiveOps, type);
}
