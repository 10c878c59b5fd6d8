using Wemble.LiveOps;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>The advert between some won levels and the map.</summary>
public sealed class WinInterstitialAdController(Run run)
{
    const string LastLevelShownKey = "win-interstitial-last-level-shown-key";  // SAVE

    static int Level => MainContainer.MetaInventory.LastLevel;

    /// <summary>Null: the player's segment has none. It is asked each time: a purchase in the level may have changed the segment.</summary>
    public static WinInterstitialAdConfig? GetConfig() =>
        LocalizationUtil.LoadConfigsBasedOnGameID<WinInterstitialAdTotalConfig>("InterstitialAds/Win/").FirstOrDefault()?.TryToGetConfigFromAbTestRepo()
            .WinInterstitialAdConfigs.Find(config => config.segmentId == SegmentDeterminator.GetSegmentID());

    /// <summary>A level begins: its win may be due.</summary>
    public void RequestToCache()
    {
        if (IsDue(Level + 1, "Cannot request interstitial yet.")) AdHandler.RequestInterstitialAd(InterstitialAdType.Win);
    }

    /// <summary>The win is counted. One that left the level as it was, in the tournament, shows nothing again.</summary>
    public void TryToShow()
    {
        int level = Level;
        if (IsDue(level, "Cannot play requested interstitial yet.") && level != Stored.Int(LastLevelShownKey))
            AdHandler.ShowInterstitialAd(InterstitialAdType.Win, open: () => Stored.Set(LastLevelShownKey, level));
    }

    bool IsDue(int level, string otherwise)
    {
        var config = GetConfig();
        if (config is { isActive: true } && level + 1 >= config.minLevel && config.rate != 0 && level % config.rate == 0) return true;
        run.Note($"Interstitial Ads: {(config is { isActive: true } ? otherwise : "Config corresponding to segment, is not active.")}");
        return false;
    }
}
