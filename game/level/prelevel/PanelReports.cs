using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>Reports what happens in the pre-level panel.</summary>
sealed class PanelReports
{
    /// <summary>Where the gift of a new booster comes from, for reports.</summary>
    public static RewardSource UnlockGift => new(AnalyticsSourceSink.ItemTypeLevelInfo, AnalyticsSourceSink.ItemPartCore);

    /// <summary>Where purchases happen, for reports: in a normal level or in the tournament.</summary>
    public string PlaceName { get; private set; } = AnalyticsSourceSink.ItemPartCore;

    // From now on, reports about coins and items name this panel as the player's screen. LevelSet adds the kind of the level.
    public void Opened() => AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeLevelInfo;

    public void LevelSet(bool isTournament)
    {
        PlaceName = isTournament ? AnalyticsSourceSink.ItemPartTournament : AnalyticsSourceSink.ItemPartCore;
        AnalyticsSourceSinkPref.ItemPart1 = AnalyticsSourceSink.ItemPartLevelInfo;
        AnalyticsSourceSinkPref.ItemPart2 = PlaceName;
    }

    public void Shown(int level) => TutorialReports.StartPanelShown(level);

    public void VideoWatched(RewardItem booster) =>
        AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.LevelStart, SinkAndSourceData.Of(booster));

    public void PackOffered() =>
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerBoosterPurchase, GameAnalytics.LocationStartScreen);

    public void Unlocked(BoosterUnlock unlock) => TutorialReports.Unlocked(unlock.Reward, unlock.Level);
    public void PlayTapped(int level, bool isFromTutorial) => TutorialReports.PlayTapped(level, isFromTutorial);
}
