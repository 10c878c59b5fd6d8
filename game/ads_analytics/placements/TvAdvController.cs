namespace Wemble.AdsAnalytics;

/// <summary>The set on the map. Its first films of a day come without any wait.</summary>
public sealed class TvAdvController() : BaseAdvController<TvAdvConfig>(VideoAdType.Tv, "tv")
{
    const string WatchedKey = "tv_watched_count_without_timer";  // SAVE

    static int Watched => Stored.Int(WatchedKey);

    /// <summary>Only the shared rule notices a new day: with more free films than a day has, it would never be asked.</summary>
    public override bool CanShowAd() => Watched < Math.Min(Config.canWatchWithoutTimerCount, Config.ShowPerDay) || base.CanShowAd();

    public bool CanShowToday() => Config.showOnTheseDays.Contains(Now.DayOfWeek);
    public bool ReachMaximumWatchForToday() => Watched >= Config.ShowPerDay;
    public int GetRewardCoin() => Config.addedCoin;

    public override void UpdateAdState()
    {
        base.UpdateAdState();
        Stored.Set(WatchedKey, Watched + 1);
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
