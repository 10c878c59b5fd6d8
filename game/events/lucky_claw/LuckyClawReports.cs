using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Sends the claw's reports.</summary>
static class LuckyClawReports
{
    /// <summary>Reports any try. If the player has paid money for it, <see cref="Paid"/> reports the purchase too.</summary>
    public static void Tried(LuckyClawStateType paidWith, LuckyClawBundleReward ball)
    {
        GameAnalytics.Design("TokenLuckyClawReward", ball.token);
        if (paidWith != LuckyClawStateType.Purchase) AdjustAnalytics.SendEvent(TrackingEvents.Current.AdjustLuckyClaw);
        if (paidWith == LuckyClawStateType.Advertise)
            AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.LuckyClaw, SinkAndSourceData.Of(ball.reward));
    }

    /// <summary>
    /// Reports the first paid stage and the first golden ball. Each is reported again only after the progress was deleted.
    /// </summary>
    public static void PaidStageFinished(LuckyClawBundleReward ball)
    {
        if (!LuckyClawPref.IsFirstPurchaseReported) GameAnalytics.Design("First-purchase");
        LuckyClawPref.IsFirstPurchaseReported = true;
        if (!ball.isSpecial || LuckyClawPref.IsGoldenBallReported) return;
        GameAnalytics.Design("Golden-ball-received");
        LuckyClawPref.IsGoldenBallReported = true;
    }

    public static void Paid(Sale sale, ShopItemModel_V2 product, LuckyClawBundleReward ball)
    {
        SaleReports.Paid(sale, product.analyticsType, product.adjustKey, product.adjustKeySecond, sendsDollarsToAdjust: true);
        EventSaleReports.Succeeded(sale.Model with { Goods = ball.reward }, PurchasePageType.OnDemand);
    }
}
