namespace Wemble.AdsAnalytics;

/// <summary>
/// Finds out which advert of a placement the network's events belong to. The network only names the placement, and it may repeat the events
/// of one advert while the next one runs. Each reward goes to one video that has none yet: to the open one, else to the requested one, else
/// to an earlier one.
/// </summary>
sealed class AdiveryShows(Run run)
{
    /// <summary>
    /// No real video is shorter. If a second reward comes sooner after the first, the network has repeated the first one. Only tests have
    /// videos that end at the moment when they open.
    /// </summary>
    const double MinVideoSeconds = 8;

    /// <summary>The advert that has opened.</summary>
    AdCallbacks? open;

    /// <summary>The advert that the game wants to show, until the network reports that it has opened.</summary>
    AdCallbacks? requested;

    /// <summary>An earlier advert without a reward. Its reward may still come.</summary>
    AdCallbacks? earlier;

    double lastOpenedAt = double.MinValue, lastRewardAt = double.MinValue;

    double Now => run.Clock.Real;

    public AdCallbacks? Latest => requested ?? open ?? earlier;

    /// <summary>Called before an advert is shown.</summary>
    public void Add(AdCallbacks next)
    {
        // If another advert is still requested, the network hasn't reported its opening. It may have run all the same.
        earlier = requested ?? earlier;
        requested = next;
    }

    public void OnOpened()
    {
        var opened = requested;
        if (opened == null) return;
        requested = null;
        earlier = open ?? earlier;  // the reward of the advert that was open before may still come
        open = opened;
        lastOpenedAt = Now;
        opened.Opened();
    }

    public void OnClosedWithoutReward()
    {
        var closed = RemoveCurrent();
        if (closed == null) return;
        earlier = closed;  // the event may belong to the advert before, so this one can still get its reward
        closed.Closed();
    }

    public void OnRewarded()
    {
        bool hasOpenedNow = lastOpenedAt == Now;  // only in tests, whose videos end when they open
        bool isRepeated = !hasOpenedNow && Now - lastRewardAt < MinVideoSeconds;
        if (isRepeated) return;  // the network has reported the same reward twice
        var watched = RemoveCurrent();
        if (watched == null)
        {
            // No advert is open or requested now, so the reward belongs to an earlier one.
            watched = earlier;
            earlier = null;
        }
        if (watched == null) return;
        lastRewardAt = Now;
        watched.RewardedOrClicked();
    }

    /// <summary>Removes the open advert and returns it. If none is open, does the same with the requested one.</summary>
    AdCallbacks? RemoveCurrent()
    {
        var current = open ?? requested;
        if (open != null) open = null;
        else requested = null;
        return current;
    }
}
