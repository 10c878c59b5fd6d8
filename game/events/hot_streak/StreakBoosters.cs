using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Level;

namespace Wemble.Events;

/// <summary>Puts the free boosters of the hot streak on the board when a level begins.</summary>
static class StreakBoosters
{
    public static void Place(LevelManager level)
    {
        var boosters = HotStreakLogic.FreeBoosters;
        RecordForReports(boosters);
        if (boosters.Length > 0) level.Grid.Placement.AddHotStreakBoosters(boosters);
    }

    static void RecordForReports(ItemType[] boosters)
    {
        var record = Run.Current.Get<LevelAnalyticsPrefs>();
        record.UsedRocketFromHotStreak = boosters.Contains(ItemType.Rocket);
        record.UsedBombSelectFromHotStreak = boosters.Contains(ItemType.Bomb);
        record.UsedPinWheelSelectFromHotStreak = boosters.Contains(ItemType.DiscoBall);
        if (boosters.Length > 0) record.CountOfBooster++;  // reports count all free boosters as one
    }
}
