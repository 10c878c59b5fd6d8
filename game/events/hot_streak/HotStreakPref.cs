using Wemble.Host;

namespace Wemble.Events;

/// <summary>How the streak of wins stands. SAVE: the key names.</summary>
public static class HotStreakPref
{
    public const string LastTimeShownKey = "hot_streak_last_time_shown";
    const string ActiveKey = "hot_streak_active", LevelKey = "hot_streak_level", CheckedKey = "last-time-checked-for-reset";
    const int HighestLevel = 3;

    static Prefs Store => Run.Current.Get<Prefs>();

    public static bool IsActive { get => Store.Int(ActiveKey) == 1; set => Write(ActiveKey, value ? 1 : 0); }

    /// <summary>Wins in a row, up to three.</summary>
    public static int Level { get => Store.Int(LevelKey); set => Write(LevelKey, Math.Clamp(value, 0, HighestLevel)); }

    /// <summary>Null before the first check.</summary>
    public static DateTimeOffset? LastTimeCheckedForReset => Store.Time(CheckedKey);

    public static void NoteResetCheck(DateTimeOffset now)
    {
        Store.Set(CheckedKey, now);
        Store.Save();
    }

    static void Write(string key, int value)
    {
        Store.Set(key, value);
        Store.Save();
    }
}
