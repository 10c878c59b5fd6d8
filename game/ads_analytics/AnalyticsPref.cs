namespace Wemble.AdsAnalytics;

/// <summary>Where the player is, why the shop was opened, and how often a film has brought something. SAVE: the key names.</summary>
public static class AnalyticsPref
{
    const string HeartKey = "analytics_video_heart_count", DoubleCoinKey = "analytics_video_level_double_count";
    const string LocationKey = "last_game_location", TriggerKey = "last_game_trigger";
    const string PreviousLocationKey = "analytics_prev_game_location", SinkSourceKey = "analytics_sink_source_loc";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static string GetLastLocation() => Prefs.Text(LocationKey, GameAnalytics.LocationMap);
    public static string GetLastTrigger() => Prefs.Text(TriggerKey);

    /// <summary>In the shop: the screen before it.</summary>
    public static string GetPreviousLocation() => Prefs.Text(PreviousLocationKey, GameAnalytics.LocationMap);
    public static string GetSinkSourceLocation() => Prefs.Text(SinkSourceKey, "Default");

    public static void SaveLastLocation(string location)
    {
        SavePreviousLocation(location == GameAnalytics.LocationShopVisit && GetLastLocation() is { Length: > 0 } before ? before : location);
        Stored.Set(LocationKey, location);
    }

    public static void SavePreviousLocation(string location) => Stored.Set(PreviousLocationKey, location);
    public static void SaveSinkSourceLocation(string location) => Stored.Set(SinkSourceKey, location);
    public static void SaveLastTrigger(string trigger) => Stored.Set(TriggerKey, trigger);

    /// <summary>The player wants something that costs coins, and may end up in the shop for it.</summary>
    public static void SaveLastTrigger(string trigger, string location)
    {
        SaveLastTrigger(trigger);
        SaveLastLocation(location);
    }

    /// <summary>Hearts.</summary>
    public static int VideoHeartCount { get => Stored.Count(HeartKey); set => Stored.SetCount(HeartKey, value); }

    /// <summary>The coins of a win once more.</summary>
    public static int LevelDoubleCoinCount { get => Stored.Count(DoubleCoinKey); set => Stored.SetCount(DoubleCoinKey, value); }
}
