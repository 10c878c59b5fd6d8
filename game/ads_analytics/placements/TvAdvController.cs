namespace Wemble.AdsAnalytics;

/// <summary>Offers videos for coins at the TV icon on the map. The first videos of a day need no waiting time between them.</summary>
public sealed class TvAdvController() : BaseAdvController<TvAdvConfig>(VideoAdType.Tv, "tv")
{
    const string WatchedKey = "tv_watched_count_without_timer";  // SAVE

    static int WatchedCount => Stored.Int(WatchedKey);

    public override bool CanShowAd()
    {
        // The limit of a day counts here too. Without it, the base method might never be called, and only that one notices a new day.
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
