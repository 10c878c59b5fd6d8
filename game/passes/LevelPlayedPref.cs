using Wemble.Host;

namespace Wemble.Passes;

/// <summary>The last level of a game mode and its number of tries. Both passes count here. SAVE: the key names.</summary>
public static class LevelPlayedPref
{
    const string LevelKey = "season_pass_last_level_played_", CountKey = "season_pass_last_level_played_count_";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static int GetLastLevelPlayed(string mode) => Prefs.Int(LevelKey + mode, 1);
    public static void SetLastLevelPlayed(string mode, int level) => Store(LevelKey + mode, level);

    public static int GetLastLevelPlayedCount(string mode) => Prefs.Int(CountKey + mode, 1);
    public static void SetLastLevelPlayedCount(string mode, int count) => Store(CountKey + mode, count);

    static void Store(string key, int value)
    {
        Prefs.Set(key, Math.Max(1, value));
        Prefs.Save();
    }
}
