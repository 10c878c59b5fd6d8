using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Level;

namespace Wemble.Events;

/// <summary>Lays the free specials of a streak of wins on the fresh board.</summary>
static class StreakBoosters
{
    public static void Place(LevelManager level)
    {
        var kinds = HotStreakLogic.Boosters;
        Report(kinds);
        if (kinds.Length > 0) level.Grid.Placement.AddHotStreakBoosters(kinds);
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
