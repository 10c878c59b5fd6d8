namespace Wemble.Events;

/// <summary>Each win in a row adds a free special to the next level's board. While it is off, nothing counts.</summary>
public static class HotStreakLogic
{
    public static bool IsActive() => HotStreakPref.IsActive;
    public static int GetLevel() => HotStreakPref.Level;

    public static void IncreaseLevel()
    {
        if (IsActive()) HotStreakPref.Level++;
    }

    public static void ResetHotStreakLevel()
    {
        if (IsActive()) HotStreakPref.Level = 0;
    }
}
