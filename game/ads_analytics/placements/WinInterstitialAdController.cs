using Wemble.LiveOps;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>Shows an interstitial after some won levels, before the map opens.</summary>
public sealed class WinInterstitialAdController(Run run)
{
    const string LastLevelShownKey = "win-interstitial-last-level-shown-key";  // SAVE: don't change the key

    static int Level => MainContainer.MetaInventory.LastLevel;

    /// <summary>
    /// The configuration for the player's segment. It isn't kept, because the segment changes when the player buys "No Adverts".
    /// </summary>
    /// <returns>Null if there is no configuration for the segment. No interstitials are shown then.</returns>
    public static WinInterstitialAdConfig? GetConfig()
    {
        var allSegments = LocalizationUtil.LoadConfigsBasedOnGameID<WinInterstitialAdTotalConfig>("InterstitialAds/Win/").FirstOrDefault();
        return allSegments?.TryToGetConfigFromAbTestRepo()
            .WinInterstitialAdConfigs.Find(entry => entry.segmentId == SegmentDeterminator.GetSegmentID());
    }

    /// <summary>Called when a level starts. Loads an interstitial if one will be shown after a win of this level.</summary>
    public void RequestToCache()
    {
        int levelAfterWin = Level + 1;
        if (IsDue(levelAfterWin, "Cannot request interstitial yet.")) AdHandler.RequestInterstitialAd(InterstitialAdType.Win);
    }

    /// <summary>
    /// Called after a win, when the player's level has already gone up. Wins in the tournament don't raise the level. So the level is
    /// stored, and there is only one interstitial at each level.
    /// </summary>
    public void TryToShow()
    {
        int level = Level;
        if (!IsDue(level, "Cannot play requested interstitial yet.")) return;
        if (level == Stored.Int(LastLevelShownKey)) return;
        AdHandler.ShowInterstitialAd(InterstitialAdType.Win, open: () => Stored.Set(LastLevelShownKey, level));
    }

    /// <param name="level">The player's level after the win.</param>
    bool IsDue(int level, string messageIfNotDue)
    {
        var config = GetConfig();
        if (config == null || !config.isActive)
        {
            run.Note("Interstitial Ads: Config corresponding to segment, is not active.");
            return false;
        }
        bool isDue = config.HasMinLevel(level) && config.rate != 0 && level % config.rate == 0;
        if (!isDue) run.Note($"Interstitial Ads: {messageIfNotDue}");
        return isDue;
    }
}
