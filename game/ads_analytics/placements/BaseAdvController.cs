using Wemble.LiveOps;

namespace Wemble.AdsAnalytics;

/// <summary>Whether a placement may offer its film now. A screen makes its own; what was watched is stored.</summary>
/// <param name="key">SAVE: how the placement's stored values begin.</param>
public abstract class BaseAdvController<T>(VideoAdType type, string key) where T : BaseAdvConfig, new()
{
    readonly string countKey = $"{key}_shown_count_for_today", firstKey = $"{key}_first_time_for_today", lastKey = $"{key}_last_time_watched";

    /// <summary>A segment without one gets no film a day.</summary>
    public T Config { get; } = AdvertiseRepository.GetConfig<T>(type, SegmentDeterminator.GetSegmentID()) ?? new();

    protected static DateTimeOffset Now => Run.Current.Clock.Now;
    DateTimeOffset LastTimeWatched => Stored.PastLocalTime(lastKey) ?? Now;

    public virtual bool CanShowAd()
    {
        if (!HasMinimumLevel()) return false;
        if (DayChanged()) ResetAdState();
        return StillCanShowAdForToday() && CanWatchAdvBasedOnPassedTime();
    }

    public bool HasMinimumLevel() => MainContainer.MetaInventory.LastLevel >= Config.MinimumLevel;

    /// <summary>A day is the day of the month.</summary>
    public bool DayChanged() => LastTimeWatched.Day != Now.Day;
    public bool StillCanShowAdForToday() => WatchedCountForToday() < Config.ShowPerDay;
    public bool CanWatchAdvBasedOnPassedTime() => Stored.Int(firstKey, 1) == 1 || GetRemainingTimeTillEnableState() <= TimeSpan.Zero;
    public TimeSpan GetRemainingTimeTillEnableState() => LastTimeWatched + Config.GetWaitTime() - Now;
    public int WatchedCountForToday() => Stored.Int(countKey);

    /// <summary>The player sees the offer.</summary>
    public void ReportReady() => AdjustEvents.Adv<AdvReadyEvent>(type);
    public void ReportComplete(SinkAndSourceData? gained = null) => AdjustEvents.Adv<AdvCompleteEvent>(type, gained);

    /// <summary>What the button does. The film is counted in the same frame in which <paramref name="rewarded"/> gives or owes its reward.</summary>
    public void Watch(Action rewarded) => AdvertiseFlowHelper.RequestAndShowAdv(new(type, OnReward: UpdateAdState + rewarded));

    /// <summary>A film was watched.</summary>
    public virtual void UpdateAdState() => Store(WatchedCountForToday() + 1);

    /// <summary>A new day.</summary>
    public virtual void ResetAdState() => Store(0);

    void Store(int watched)
    {
        Stored.Set(lastKey, Now);
        Stored.Set(firstKey, watched == 0 ? 1 : 0);
        Stored.Set(countKey, watched);
    }
}
