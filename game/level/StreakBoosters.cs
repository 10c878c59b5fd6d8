using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Events;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>The free specials of a streak of wins: a rocket from the first win on, a bomb from the second, a pinwheel from the third.</summary>
static class StreakBoosters
{
    public static void Place(LevelManager level)
    {
        int wins = HotStreakLogic.IsActive() ? HotStreakLogic.GetLevel() : 0;
        ItemType[] kinds = [.. new[] { ItemType.Rocket, ItemType.Bomb, ItemType.DiscoBall }.Take(wins)];
        Report(kinds);
        if (wins > 0) level.Grid.Placement.AddHotStreakBoosters(kinds);
    }

    static void Report(ItemType[] kinds)
    {
        var record = Run.Current.Get<LevelAnalyticsPrefs>();
        record.UsedRocketFromHotStreak = kinds.Contains(ItemType.Rocket);
        record.UsedBombSelectFromHotStreak = kinds.Contains(ItemType.Bomb);
        record.UsedPinWheelSelectFromHotStreak = kinds.Contains(ItemType.DiscoBall);
        if (kinds.Length > 0) record.CountOfBooster++;
    }
}
