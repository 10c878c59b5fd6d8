namespace Wemble.AdsAnalytics;

/// <summary>
/// The library of the ad network Tapsell. It has no events: each call has its own callbacks. A zone is its word for a placement.
/// </summary>
public interface ITapsellSdk
{
    /// <param name="succeeded">Called with the network's name.</param>
    void Initialize(string appKey, Action<string> succeeded, Action<string> failed);
    void SetGdprConsent(bool isGranted);
    void Request(string zoneId, bool isRewarded, Action<TapsellAd> loaded, Action<string> failed);

    /// <param name="rewarded">Called before <paramref name="closed"/>. Null for an interstitial.</param>
    void Show(TapsellAd ad, Action opened, Action? rewarded, Action closed, Action<string> failed);
}

/// <summary>An advert that was loaded.</summary>
public sealed record TapsellAd(string ResponseId, string ZoneId);
