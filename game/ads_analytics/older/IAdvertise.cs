namespace Wemble.AdsAnalytics;

/// <summary>
/// The adapter of one ad network that is used directly, without <see cref="AdService"/>. Most of these adapters have no interstitials. Only
/// developer tools and tests use them.
/// </summary>
public interface IAdvertise
{
    void Initialize();

    /// <param name="finished">Called when the request ends, whether or not a video was loaded.</param>
    void RequestVideoAd(VideoAdType type, Action? finished);
    bool IsVideoCached(VideoAdType type);
    void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks);
    void CancelVideoRequest(VideoAdType type);

    void RequestInterstitialAd(InterstitialAdType type, Action? finished) { }
    bool IsInterstitialCached(InterstitialAdType type) => false;
    void ShowInterstitialAd(InterstitialAdType type, AdCallbacks callbacks) { }
    void CancelInterstitialRequest(InterstitialAdType type) { }
}
