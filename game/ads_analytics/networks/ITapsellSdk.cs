namespace Wemble.AdsAnalytics;

/// <summary>Hands over each advert that it has loaded, and answers every call through that call's callbacks.</summary>
public interface ITapsellSdk
{
    /// <param name="succeeded">Gets the network's name.</param>
    void Initialize(string appKey, Action<string> succeeded, Action<string> failed);
    void SetGdprConsent(bool isGranted);
    void Request(string zoneId, bool isRewarded, Action<TapsellAd> delivered, Action<string> failed);

    /// <param name="rewarded">Comes before <paramref name="closed"/>; null for an interstitial.</param>
    void Show(TapsellAd ad, Action opened, Action? rewarded, Action closed, Action<string> failed);
}

public sealed record TapsellAd(string ResponseId, string ZoneId);
