using Wemble.AdsAnalytics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Gifts;

/// <summary>What the gifts tell the services.</summary>
static class GiftReports
{
    public static RewardSource Daily => new(AnalyticsSourceSink.ItemTypeMainMenu, AnalyticsSourceSink.ItemPartDefault);
    public static RewardSource Code => Daily;
    public static RewardSource WelcomeBack => new(AnalyticsSourceSink.ItemTypeMisc, "WelcomeBack") { CountsHeartHours = true };
    public static RewardSource Bank => new(AnalyticsSourceSink.ItemTypeOtherShops, "PiggyBank");

    public static void DailyBegan(int level) => GameAnalytics.EventTutorial("10082", "PassDailyReward", level, isFromCore: false);

    public static void BankReady() => Design($"LiveOps:PiggyBank:Ready:{Place}");
    public static void BankReset() => Design($"LiveOps:PiggyBank:Reset:{Place}");

    public static void PageVisited()
    {
        Design($"Instagram:{MainContainer.MetaInventory.LastLevel}");
        AnalyticsSourceSink.Source(Currencies.Heart, 1, AnalyticsSourceSink.ItemTypeMisc, "Instagram");
        Tracker.Adjust.SendEvent(InstaHeartConfig.Current.AdjustVisit);
    }

    static string Place => AnalyticsSourceSink.GetItemId(AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2, null);

    static void Design(string what) => Run.Current.Get<EventJournal>().Add(new("GameAnalytics", "Design", what));
}
