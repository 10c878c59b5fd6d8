namespace Wemble.Events;

/// <summary>How the streak of wins stands. SAVE: the key names.</summary>
public static class HotStreakPref
{
    public const string LastTimeShownKey = "hot_streak_last_time_shown";
    const string ActiveKey = "hot_streak_active", LevelKey = "hot_streak_level", CheckedKey = "last-time-checked-for-reset";
    const int HighestLevel = 3;

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    /// <summary>Wins in a row, up to three.</summary>
    public static int Level { get => Stored.Int(LevelKey); set => Stored.Set(LevelKey, Math.Clamp(value, 0, HighestLevel)); }

    /// <summary>Since the last check.</summary>
    public static bool HasClockGoneBack => Stored.IsAfterToday(CheckedKey);

    /// <summary>Null before the first check.</summary>
    public static DateTimeOffset? LastTimeCheckedForReset => Stored.PastTime(CheckedKey);

    public static void NoteResetCheck(DateTimeOffset now) => Stored.Set(CheckedKey, now);
}
