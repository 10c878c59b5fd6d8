using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Events;

static class LuckyClawReports
{
    public static void Tried(LuckyClawStateType type, LuckyClawBundleReward ball)
    {
        GameAnalytics.Design("TokenLuckyClawReward", ball.token);
        if (type != LuckyClawStateType.Purchase) AdjustAnalytics.SendEvent(TrackingEvents.Current.AdjustLuckyClaw);
        if (type == LuckyClawStateType.Advertise) AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.LuckyClaw, SinkAndSourceData.Of(ball.reward));
    }

    /// <summary>Each once until the claw is wiped.</summary>
    public static void PaidStageWon(LuckyClawBundleReward ball)
    {
        if (!LuckyClawPref.IsFirstPurchaseReported) GameAnalytics.Design("First-purchase");
        LuckyClawPref.IsFirstPurchaseReported = true;
        if (!ball.isSpecial || LuckyClawPref.IsGoldenBallReported) return;
        GameAnalytics.Design("Golden-ball-received");
        LuckyClawPref.IsGoldenBallReported = true;
    }

    public static void Paid(Sale sale, ShopItemModel_V2 product, LuckyClawBundleReward ball)
    {
        SaleReports.Paid(sale, product.analyticsType, product.adjustKey, product.adjustKeySecond);
        EventSaleReports.Succeeded(sale.Model with { Goods = ball.reward });
    }
}
