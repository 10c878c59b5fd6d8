namespace Wemble.AdsAnalytics;

/// <summary>
/// Finds out which advert of a placement the network's events belong to. The network only names the placement, and it may repeat the events
/// of one advert while the next one runs. Each reward goes to one video that has none yet: to the open one, else to the requested one, else
/// to an earlier one.
/// </summary>
sealed class AdiveryPlacement(Run run)
{
    /// <summary>No real video is shorter. If a second reward comes sooner, the network has repeated the first one.</summary>
    const double MinVideoSeconds = 8;

    /// <summary>The advert that has opened.</summary>
    AdCallbacks? openAd;

    /// <summary>The advert that the game wants to show, until the network reports that it has opened.</summary>
    AdCallbacks? requestedAd;

    /// <summary>An earlier advert without a reward. Its reward may still come.</summary>
    AdCallbacks? earlierAd;

    double lastOpenedAt = double.MinValue, lastRewardAt = double.MinValue;

    double Now => run.Clock.Real;

    AdCallbacks? LatestAd => requestedAd ?? openAd ?? earlierAd;

    /// <summary>Called before an advert is shown.</summary>
    public void Add(AdCallbacks next)
    {
        // If another advert is still requested, the network hasn't reported its opening. It may have run all the same.
        if (requestedAd != null) earlierAd = requestedAd;
        requestedAd = next;
    }

    public void OnOpened()
    {
        var ad = requestedAd;
        if (ad == null) return;
        requestedAd = null;
        if (openAd != null) earlierAd = openAd;  // its reward may still come
        openAd = ad;
        lastOpenedAt = Now;
        ad.Opened();
    }

    public void OnClicked() => LatestAd?.RewardedOrClicked();
    public void OnFailed(AdErrorType error) => LatestAd?.Failed(error);

    public void OnClosedWithoutReward()
    {
        var closed = RemoveCurrent();
        if (closed == null) return;
        earlierAd = closed;  // the event may belong to an earlier advert, so the closed one can still get its reward
        closed.Closed();
    }

    /// <summary>Videos in tests end at the moment at which they open.</summary>
    bool IsTestVideo => lastOpenedAt == Now;

    public void OnRewarded()
    {
        // The network may report a reward twice. Two rewards in such a short time can't come from two videos, except in tests.
        bool isSameRewardAgain = Now - lastRewardAt < MinVideoSeconds && !IsTestVideo;
        if (isSameRewardAgain) return;

        var watched = RemoveCurrent();
        if (watched == null)
        {
            // There is no current advert, so the reward belongs to an earlier one.
            watched = earlierAd;
            earlierAd = null;
        }
        if (watched == null) return;
        lastRewardAt = Now;
        watched.RewardedOrClicked();
    }

    /// <summary>Removes the open advert and returns it. If none is open, does the same with the requested one.</summary>
    AdCallbacks? RemoveCurrent()
    {
        var current = openAd ?? requestedAd;
        if (openAd != null) openAd = null;
        else requestedAd = null;
        return current;
    }
}
