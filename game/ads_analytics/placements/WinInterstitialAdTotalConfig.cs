namespace Wemble.AdsAnalytics;

/// <summary>Who sees adverts after wins: content/data/InterstitialAds. SAVE: the names are the server's too.</summary>
public sealed class WinInterstitialAdTotalConfig : CachingAbTestable<WinInterstitialAdTotalConfig>
{
    public List<WinInterstitialAdConfig> WinInterstitialAdConfigs = [];

    public override string GetKey() => "interstitialads-config-key";
}

public sealed class WinInterstitialAdConfig
{
    public int segmentId, minLevel;
    public bool isActive;

    /// <summary>Every so many levels.</summary>
    public int rate;
}
