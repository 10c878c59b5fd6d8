using Wemble.AdsAnalytics;
using static Wemble.Foundation.AnalyticsSourceSink;

namespace Wemble.Shop;

/// <summary>Sends the analytics reports of the hearts dialog.</summary>
static class HeartReports
{
    /// <summary>From now until <see cref="Closed"/>, reports name this dialog as the player's current screen.</summary>
    public static void Opened() => AnalyticsSourceSinkPref.ItemType = ItemTypeLifePopup;

    public static void Closed() => AnalyticsSourceSinkPref.LoadPreviousItemType();

    /// <summary>The player has watched a video and got a heart for it.</summary>
    public static void VideoWatched()
    {
        GameAnalytics.SendAdvEventHeart(++AnalyticsPref.VideoHeartCount);
        Source(Currencies.Heart, 1, ItemTypeMisc, ItemPartAds, ItemPartLifePopup);
        AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.Heart, new() { HeartAmount = AnalyticsPref.VideoHeartCount });
    }

    /// <summary>
    /// The player has too few coins for a refill. The shop opens next, and its reports will say that the player came from here.
    /// </summary>
    public static void NotEnoughCoins()
    {
        AnalyticsSourceSinkPref.ItemPart1 = ItemPartLifePopup;
        AnalyticsSourceSinkPref.ItemPart2 = ItemPartDefault;
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerRefillHeart, GameAnalytics.LocationHearts);
    }

    public static void Refilled(int addedHearts, int price, bool isFromLevelStart)
    {
        Sink(Currencies.Coin, price, ItemTypeLifePopup, ItemPartDefault);
        if (isFromLevelStart) Source(Currencies.Heart, addedHearts, ItemTypeMidLevel, ItemPartCore);
        else Source(Currencies.Heart, addedHearts, ItemTypeLifePopup, ItemPartDefault);
    }
}
