using Wemble.Host;

namespace Wemble.Events;

/// <summary>How the streak of wins stands. SAVE: the key names.</summary>
public static class HotStreakPref
{
    const string ActiveKey = "hot_streak_active", LevelKey = "hot_streak_level";
    const int HighestLevel = 3;

    static Prefs Store => Run.Current.Get<Prefs>();

    public static bool IsActive { get => Store.Int(ActiveKey) == 1; set => Write(ActiveKey, value ? 1 : 0); }

    /// <summary>Wins in a row, up to three.</summary>
    public static int Level { get => Store.Int(LevelKey); set => Write(LevelKey, Math.Clamp(value, 0, HighestLevel)); }

    static void Write(string key, int value)
    {
        Store.Set(key, value);
        Store.Save();
    }
}
