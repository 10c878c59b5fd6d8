namespace Wemble.AdsAnalytics;

/// <summary>
/// Which player segments see interstitials after wins, and how often. It is read from content/data/InterstitialAds. SAVE: don't change the
/// names, because the server uses them.
/// </summary>
public sealed class WinInterstitialAdTotalConfig : CachingAbTestable<WinInterstitialAdTotalConfig>
{
    public List<WinInterstitialAdConfig> WinInterstitialAdConfigs = [];

    public override string GetKey() => "interstitialads-config-key";
}

public sealed class WinInterstitialAdConfig
{
    public int segmentId;
    public int minLevel;
    public bool isActive;

    /// <summary>An interstitial appears after every so many levels: with 3, after every third one.</summary>
    public int rate;

    /// <summary>Whether interstitials appear at this level. With a <see cref="minLevel"/> of 10, they begin at level 9.</summary>
    public bool HasMinLevel(int level) => level + 1 >= minLevel;
}
