namespace Wemble.Events;

/// <summary>The stored state of the hot streak. SAVE: don't change the key names.</summary>
public static class HotStreakPref
{
    public const string LastGreetingTimeKey = "hot_streak_last_time_shown";
    const string ActiveKey = "hot_streak_active", LevelKey = "hot_streak_level", CheckedKey = "last-time-checked-for-reset";
    const int MaxLevel = 3;

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    /// <summary>The number of wins in a row. More than three count as three.</summary>
    public static int Level { get => Stored.Int(LevelKey); set => Stored.Set(LevelKey, Math.Clamp(value, 0, MaxLevel)); }

    /// <summary>Whether the clock was set back to an earlier day since the last check for a reset day.</summary>
    public static bool HasClockGoneBack => Stored.IsAfterToday(CheckedKey);

    /// <summary>When the game last checked whether a reset day has begun. Null before the first check.</summary>
    public static DateTimeOffset? LastTimeCheckedForReset => Stored.PastTime(CheckedKey);

    public static void NoteResetCheck(DateTimeOffset now) => Stored.Set(CheckedKey, now);
}
