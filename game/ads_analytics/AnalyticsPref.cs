using Wemble.Host;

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
        Write(LocationKey, location);
    }

    public static void SavePreviousLocation(string location) => Write(PreviousLocationKey, location);
    public static void SaveSinkSourceLocation(string location) => Write(SinkSourceKey, location);
    public static void SaveLastTrigger(string trigger) => Write(TriggerKey, trigger);

    /// <summary>The player wants something that costs coins, and may end up in the shop for it.</summary>
    public static void SaveLastTrigger(string trigger, string location)
    {
        SaveLastTrigger(trigger);
        SaveLastLocation(location);
    }

    /// <summary>Hearts.</summary>
    public static int VideoHeartCount { get => Read(HeartKey); set => Write(HeartKey, value); }

    /// <summary>The coins of a win once more.</summary>
    public static int LevelDoubleCoinCount { get => Read(DoubleCoinKey); set => Write(DoubleCoinKey, value); }

    static int Read(string key) => Prefs.Int(key);

    static void Write(string key, string value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }

    static void Write(string key, int value)
    {
        Prefs.Set(key, Math.Max(0, value));
        Prefs.Save();
    }
}
