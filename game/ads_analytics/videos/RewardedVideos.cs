namespace Wemble.AdsAnalytics;

/// <summary>
/// Films that end with a reward. There are none yet, so nothing offers them; a test can switch on films that are over at once.
/// </summary>
public sealed class RewardedVideos
{
    public bool EndAtOnce { get; set; }

    /// <summary>The offer may be seen.</summary>
    public bool CanShowAd(VideoAdType place) => EndAtOnce;

    public void RequestAndShowAdv(VideoAdType place, Action rewarded)
    {
        if (CanShowAd(place)) rewarded();
    }
}
