using Wemble.Board;
using Wemble.Meta;

namespace Wemble.Events;

/// <summary>Each win in a row adds a free special to the next level's board. While it is off, nothing counts.</summary>
public static class HotStreakLogic
{
    public static bool IsActive() => HotStreakPref.IsActive;
    public static int GetLevel() => HotStreakPref.Level;

    /// <summary>What the next level starts with: a rocket from the first win on, a bomb from the second, a pinwheel from the third.</summary>
    public static ItemType[] Boosters => IsActive() ? [.. new[] { ItemType.Rocket, ItemType.Bomb, ItemType.DiscoBall }.Take(GetLevel())] : [];

    public static void CheckAndStart()
    {
        var config = HotStreakModelV2.Current;
        if (!config.IsActive)
        {
            if (IsActive()) FinishHotStreak();
        }
        else if (MainContainer.MetaInventory.LastLevel >= config.StartLevel)
        {
            if (!IsActive()) StartHotStreak();
            if (config.HasResetTime()) ResetHotStreakIfNeeded(config.ResetHotStreakOnTheseDays);
        }
    }

    public static void StartHotStreak()
    {
        HotStreakPref.IsActive = true;
        WinEvents.ReportRunning();
    }

    public static void FinishHotStreak()
    {
        (HotStreakPref.IsActive, HotStreakPref.Level) = (false, 0);
        WinEvents.ReportRunning();
    }

    static void ResetHotStreakIfNeeded(DayOfWeek[] resetDays)
    {
        if (HotStreakPref.HasClockGoneBack) ResetHotStreakLevel();
        var now = Run.Current.Clock.Now;
        var last = HotStreakPref.LastTimeCheckedForReset is { } time ? LocalTime.Of(time).Date : now.Date;
        int days = (now.Date - last).Days;
        if (Enumerable.Range(1, Math.Min(days, 7)).Any(day => resetDays.Contains(last.AddDays(day).DayOfWeek))) ResetHotStreakLevel();
        HotStreakPref.NoteResetCheck(now);
    }

    public static void IncreaseLevel()
    {
        if (IsActive()) HotStreakPref.Level++;
    }

    public static void ResetHotStreakLevel()
    {
        if (IsActive()) HotStreakPref.Level = 0;
    }

    public static void RequestToShowPopups() => WinEvents.RequestGreeting(PopupName.HotStreakInfo, IsActive(), HotStreakPref.LastTimeShownKey);
}
