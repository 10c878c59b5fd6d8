using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Gifts;

/// <summary>What the gifts tell the services.</summary>
static class GiftReports
{
    public static RewardSource Daily => new(AnalyticsSourceSink.ItemTypeMainMenu, AnalyticsSourceSink.ItemPartDefault);
    public static RewardSource Code => Daily;
    public static RewardSource Film => new(AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartMainMenu);
    public static RewardSource Tv => new(AnalyticsSourceSink.ItemTypeVideoReward, AnalyticsSourceSink.ItemPartDefault);
    public static RewardSource WelcomeBack => new(AnalyticsSourceSink.ItemTypeMisc, "WelcomeBack") { CountsHeartHours = true };
    public static RewardSource Bank => new(AnalyticsSourceSink.ItemTypeOtherShops, "PiggyBank");

    public static void DailyBegan(int level) => GameAnalytics.EventTutorial("10082", "PassDailyReward", level, isFromCore: false);

    public static void BankReady() => GameAnalytics.ReadyPiggyBank();
    public static void BankReset() => GameAnalytics.ResetPiggyBank();

    public static void TicketEarned(int ticketsBefore)
    {
        AdjustAnalytics.SendEvent(TrackingEvents.Current.AdjustAdVisit);
        GameAnalytics.SendAdvEvent(normal: true, ticketsBefore, isCoin: true);
    }

    public static void GoldChosen(bool isCoin)
    {
        var names = TrackingEvents.Current;
        AdjustAnalytics.SendEvent(names.AdjustAdVisit);
        AdjustAnalytics.SendEvent(isCoin ? names.AdjustAdGoldCoin : names.AdjustAdGoldHeart);
        GameAnalytics.SendAdvEvent(normal: false, RewardVideoPref.GoldVideoCount, isCoin);
    }

    public static void PageVisited()
    {
        GameAnalytics.SendInstaVisitCustomEvent(MainContainer.MetaInventory.LastLevel);
        AnalyticsSourceSink.Source(Currencies.Heart, 1, AnalyticsSourceSink.ItemTypeMisc, "Instagram");
        Tracker.Adjust.SendEvent(InstaHeartConfig.Current.AdjustVisit);
    }
}
