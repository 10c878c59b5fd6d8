using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Gifts;

/// <summary>The analytics reports of the gifts, and the sources under which their rewards are reported.</summary>
static class GiftReports
{
    public static RewardSource DailyRewardSource => new(AnalyticsSourceSink.ItemTypeMainMenu, AnalyticsSourceSink.ItemPartDefault);
    public static RewardSource GiftCodeSource => DailyRewardSource;
    public static RewardSource TicketSource =>
        new(AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartMainMenu);
    public static RewardSource TvSource => new(AnalyticsSourceSink.ItemTypeVideoReward, AnalyticsSourceSink.ItemPartDefault);
    public static RewardSource WelcomeBackSource => new(AnalyticsSourceSink.ItemTypeMisc, "WelcomeBack") { CountsHeartHours = true };
    public static RewardSource PiggyBankSource => new(AnalyticsSourceSink.ItemTypeOtherShops, "PiggyBank");

    public static void DailyRewardsStarted(int level) => GameAnalytics.EventTutorial(
        stepId: "10082", stepName: "PassDailyReward", level, isFromCore: false);

    public static void PiggyBankCanBeBought() => GameAnalytics.ReadyPiggyBank();
    public static void PiggyBankReset() => GameAnalytics.ResetPiggyBank();

    /// <summary>Called when the player has watched a video and gets coins and a ticket for it.</summary>
    public static void TicketEarned(int ticketsBefore)
    {
        AdjustAnalytics.SendEvent(TrackingEvents.Current.AdjustAdVisit);
        GameAnalytics.SendAdvEvent(normal: true, ticketsBefore, isCoin: true);
    }

    /// <summary>Called when the player has watched the golden video and has chosen a reward: coins or infinite hearts.</summary>
    public static void GoldenVideoRewardChosen(bool isCoin)
    {
        var names = TrackingEvents.Current;
        AdjustAnalytics.SendEvent(names.AdjustAdVisit);
        AdjustAnalytics.SendEvent(isCoin ? names.AdjustAdGoldCoin : names.AdjustAdGoldHeart);
        GameAnalytics.SendAdvEvent(normal: false, RewardVideoPref.GoldVideoCount, isCoin);
    }

    /// <summary>Called when the player has opened the game's page for an extra heart.</summary>
    public static void GamePageOpened()
    {
        GameAnalytics.SendInstaVisitCustomEvent(MainContainer.MetaInventory.LastLevel);
        AnalyticsSourceSink.Source(Currencies.Heart, 1, AnalyticsSourceSink.ItemTypeMisc, "Instagram");
        Tracker.Adjust.SendEvent(InstaHeartConfig.Current.AdjustVisit);
    }
}
