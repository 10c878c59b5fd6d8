namespace Wemble.AdsAnalytics;

/// <summary>One ad network on its own, without the mediation. Most of them have no interstitials.</summary>
public interface IAdvertise
{
    void Initialize();

    /// <param name="finished">The attempt to load has ended.</param>
    void RequestVideoAd(VideoAdType type, Action? finished);
    bool IsVideoCached(VideoAdType type);
    void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks);
    void CancelVideoRequest(VideoAdType type);

    void RequestInterstitialAd(InterstitialAdType type, Action? finished) { }
    bool IsInterstitialCached(InterstitialAdType type) => false;
    void ShowInterstitialAd(InterstitialAdType type, AdCallbacks callbacks) { }
    void CancelInterstitialRequest(InterstitialAdType type) { }
}
