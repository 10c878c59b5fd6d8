using Wemble.LiveOps;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Decides whether a placement may offer a rewarded video now: the player needs a minimum level, and there is a daily limit and a waiting
/// time between videos. Each screen creates its own controller, but they share their numbers, which are in the save.
/// </summary>
/// <param name="keyPrefix">SAVE: the names of the placement's stored values begin with it.</param>
public abstract class BaseAdvController<T>(VideoAdType type, string keyPrefix) where T : BaseAdvConfig, new()
{
    readonly string countKey = $"{keyPrefix}_shown_count_for_today";
    readonly string isFirstKey = $"{keyPrefix}_first_time_for_today";
    readonly string lastTimeKey = $"{keyPrefix}_last_time_watched";

    /// <summary>The placement's configuration for the player's segment. If there is none, the default values allow no videos.</summary>
    public T Config { get; } = AdvertiseRepository.GetConfig<T>(type, SegmentDeterminator.GetSegmentID()) ?? new();

    protected static DateTimeOffset Now => Run.Current.Clock.Now;
    /// <summary>When the last video was watched, or the daily count was reset if that was later. Now if neither has happened.</summary>
    DateTimeOffset LastTimeWatched => Stored.PastLocalTime(lastTimeKey) ?? Now;

    /// <summary>Whether the placement may offer a video now. On a new day, it first resets the daily count.</summary>
    public virtual bool CanShowAd()
    {
        if (!HasMinimumLevel()) return false;
        if (DayChanged()) ResetAdState();
        return StillCanShowAdForToday() && CanWatchAdvBasedOnPassedTime();
    }

    public bool HasMinimumLevel() => MainContainer.MetaInventory.LastLevel >= Config.MinimumLevel;

    public bool DayChanged() => LastTimeWatched.Date != Now.Date;
    public bool StillCanShowAdForToday() => WatchedCountForToday() < Config.ShowPerDay;

    /// <summary>The first video of a day needs no waiting.</summary>
    public bool CanWatchAdvBasedOnPassedTime()
    {
        bool isFirstToday = Stored.Int(isFirstKey, 1) == 1;
        return isFirstToday || GetRemainingTimeTillEnableState() <= TimeSpan.Zero;
    }

    public TimeSpan GetRemainingTimeTillEnableState() => LastTimeWatched + Config.GetWaitTime() - Now;
    public int WatchedCountForToday() => Stored.Int(countKey);

    /// <summary>Reports that the player sees the offer of a video.</summary>
    public void ReportReady() => AdjustEvents.Adv<AdvReadyEvent>(type);

    /// <summary>Reports that the player has got the reward for a video.</summary>
    public void ReportComplete(SinkAndSourceData? reward = null) => AdjustEvents.Adv<AdvCompleteEvent>(type, reward);

    /// <summary>Called when the player taps the button of the offer. Loads the video and shows it.</summary>
    /// <param name="rewarded">
    /// Called when the video was watched. It must give the reward or store it as a debt at once, because the video is counted at the same
    /// moment.
    /// </param>
    public void Watch(Action rewarded) => AdvertiseFlowHelper.RequestAndShowAdv(new(type, OnReward: UpdateAdState + rewarded));

    /// <summary>Called when a video was watched. Counts it and starts the waiting time.</summary>
    public virtual void UpdateAdState() => StoreCountAndTime(WatchedCountForToday() + 1);

    /// <summary>Called on a new day. Resets the daily count.</summary>
    public virtual void ResetAdState() => StoreCountAndTime(0);

    void StoreCountAndTime(int watchedCount)
    {
        Stored.Set(lastTimeKey, Now);
        Stored.Set(isFirstKey, watchedCount == 0 ? 1 : 0);
        Stored.Set(countKey, watchedCount);
    }
}
