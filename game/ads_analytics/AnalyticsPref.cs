using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>How often a film has brought the player something. SAVE: the key names.</summary>
public static class AnalyticsPref
{
    const string HeartKey = "analytics_video_heart_count", DoubleCoinKey = "analytics_video_level_double_count";

    /// <summary>Hearts.</summary>
    public static int VideoHeartCount { get => Read(HeartKey); set => Write(HeartKey, value); }

    /// <summary>The coins of a win once more.</summary>
    public static int LevelDoubleCoinCount { get => Read(DoubleCoinKey); set => Write(DoubleCoinKey, value); }

    static int Read(string key) => Run.Current.Get<Prefs>().Int(key);

    static void Write(string key, int value)
    {
        var prefs = Run.Current.Get<Prefs>();
        prefs.Set(key, Math.Max(0, value));
        prefs.Save();
    }
}
