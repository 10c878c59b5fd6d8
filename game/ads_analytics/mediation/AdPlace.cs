namespace Wemble.AdsAnalytics;

/// <summary>
/// A placement: a spot in the game where adverts are shown. It is made from a <see cref="VideoAdType"/> or an <see
/// cref="InterstitialAdType"/>, so that the same methods can request and show both.
/// </summary>
/// <param name="IsRewarded">True for a rewarded video, false for an interstitial.</param>
public readonly record struct AdPlace(string Name, bool IsRewarded)
{
    public static implicit operator AdPlace(VideoAdType type) => new($"{type}", IsRewarded: true);
    public static implicit operator AdPlace(InterstitialAdType type) => new($"{type}", IsRewarded: false);

    public override string ToString() => Name;
}
