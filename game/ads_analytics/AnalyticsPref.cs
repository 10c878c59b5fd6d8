using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>Where the player is, why the shop was opened, and how often a film has brought something. SAVE: the key names.</summary>
public static class AnalyticsPref
{
    const string HeartKey = "analytics_video_heart_count", DoubleCoinKey = "analytics_video_level_double_count";
    const string LocationKey = "last_game_location", TriggerKey = "last_game_trigger";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static string GetLastLocation() => Prefs.Text(LocationKey, GameAnalytics.LocationMap);
    public static string GetLastTrigger() => Prefs.Text(TriggerKey);

    public static void SaveLastLocation(string location)
    {
        Prefs.Set(LocationKey, location);
        Prefs.Save();
    }

    /// <summary>The player wants something that costs coins, and may end up in the shop for it.</summary>
    public static void SaveLastTrigger(string trigger, string location)
    {
        Prefs.Set(TriggerKey, trigger);
        SaveLastLocation(location);
    }

    /// <summary>Hearts.</summary>
    public static int VideoHeartCount { get => Read(HeartKey); set => Write(HeartKey, value); }

    /// <summary>The coins of a win once more.</summary>
    public static int LevelDoubleCoinCount { get => Read(DoubleCoinKey); set => Write(DoubleCoinKey, value); }

    static int Read(string key) => Prefs.Int(key);

    static void Write(string key, int value)
    {
        Prefs.Set(key, Math.Max(0, value));
        Prefs.Save();
    }
}
