using Wemble.Board;

namespace Wemble.Events;

/// <summary>Each win in a row adds a free special to the next level's board. While it is off, nothing counts.</summary>
public static class HotStreakLogic
{
    public static bool IsActive() => HotStreakPref.IsActive;
    public static int GetLevel() => HotStreakPref.Level;

    /// <summary>What the next level starts with: a rocket from the first win on, a bomb from the second, a pinwheel from the third.</summary>
    public static ItemType[] Boosters => IsActive() ? [.. new[] { ItemType.Rocket, ItemType.Bomb, ItemType.DiscoBall }.Take(GetLevel())] : [];

    public static void IncreaseLevel()
    {
        if (IsActive()) HotStreakPref.Level++;
    }

    public static void ResetHotStreakLevel()
    {
        if (IsActive()) HotStreakPref.Level = 0;
    }
}
