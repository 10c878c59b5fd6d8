namespace Wemble.AdsAnalytics;

/// <summary>Offers videos for coins at the TV icon on the map. The first videos of a day need no waiting time between them.</summary>
public sealed class TvAdvController() : BaseAdvController<TvAdvConfig>(VideoAdType.Tv, "tv")
{
    const string WatchedKey = "tv_watched_count_without_timer";  // SAVE: don't change the key

    /// <summary>Counts the same videos as <see cref="BaseAdvController{T}.WatchedCountForToday"/>, in a stored value of its own.</summary>
    static int WatchedCount => Stored.Int(WatchedKey);

    public override bool CanShowAd()
    {
        // At the daily limit, base.CanShowAd must be called, because only that method notices a new day and resets the counts.
        int maxWithoutWaiting = Math.Min(Config.canWatchWithoutTimerCount, Config.ShowPerDay);
        return WatchedCount < maxWithoutWaiting || base.CanShowAd();
    }

    public bool CanShowToday() => Config.showOnTheseDays.Contains(Now.DayOfWeek);
    public bool ReachMaximumWatchForToday() => WatchedCount >= Config.ShowPerDay;
    public int GetRewardCoin() => Config.addedCoin;

    public override void UpdateAdState()
    {
        base.UpdateAdState();
        Stored.Set(WatchedKey, WatchedCount + 1);
    }

    public override void ResetAdState()
    {
        base.ResetAdState();
        Stored.Set(WatchedKey, 0);
    }
}

public sealed class TvAdvConfig : BaseAdvConfig
{
    public int canWatchWithoutTimerCount, addedCoin;
    public List<DayOfWeek> showOnTheseDays = [];
}
