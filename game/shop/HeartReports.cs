using Wemble.AdsAnalytics;
using static Wemble.Foundation.AnalyticsSourceSink;

namespace Wemble.Shop;

/// <summary>What is reported of the dialog of the hearts.</summary>
static class HeartReports
{
    public static void Opened() => AnalyticsSourceSinkPref.ItemType = ItemTypeLifePopup;
    public static void Closed() => AnalyticsSourceSinkPref.LoadPreviousItemType();

    public static void Watched()
    {
        GameAnalytics.SendAdvEventHeart(++AnalyticsPref.VideoHeartCount);
        Source(Currencies.Heart, 1, ItemTypeMisc, ItemPartAds, ItemPartLifePopup);
        AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.Heart, new() { HeartAmount = AnalyticsPref.VideoHeartCount });
    }

    /// <summary>The shop opens next.</summary>
    public static void LacksCoins()
    {
        AnalyticsSourceSinkPref.ItemPart1 = ItemPartLifePopup;
        AnalyticsSourceSinkPref.ItemPart2 = ItemPartDefault;
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerRefillHeart, GameAnalytics.LocationHearts);
    }

    public static void Refilled(int added, int price, bool isFromLevelStart)
    {
        Sink(Currencies.Coin, price, ItemTypeLifePopup, ItemPartDefault);
        if (isFromLevelStart) Source(Currencies.Heart, added, ItemTypeMidLevel, ItemPartCore);
        else Source(Currencies.Heart, added, ItemTypeLifePopup, ItemPartDefault);
    }
}
