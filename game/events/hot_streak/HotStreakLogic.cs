using Wemble.Board;
using Wemble.Meta;

namespace Wemble.Events;

/// <summary>
/// The hot streak: for levels that are won in a row, the next level starts with free boosters. A lost level ends the streak.
/// </summary>
public static class HotStreakLogic
{
    /// <summary>Whether the event is running for this player.</summary>
    public static bool IsActive() => HotStreakPref.IsActive;

    /// <summary>The number of wins in a row, from 0 to 3.</summary>
    public static int GetLevel() => HotStreakPref.Level;

    /// <summary>The free boosters of the next level: one for each win in a row.</summary>
    public static ItemType[] FreeBoosters
    {
        get
        {
            if (!IsActive()) return [];
            ItemType[] all = [ItemType.Rocket, ItemType.Bomb, ItemType.DiscoBall];  // players know the last one as the pinwheel
            return [.. all.Take(GetLevel())];
        }
    }

    /// <summary>
    /// Called when the map or the pre-level panel opens. Starts or ends the event, and ends the streak if a reset day has begun.
    /// </summary>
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
        WinEvents.StoreRunningEvents();
    }

    public static void FinishHotStreak()
    {
        HotStreakPref.IsActive = false;
        HotStreakPref.Level = 0;
        WinEvents.StoreRunningEvents();
    }

    /// <summary>Ends the streak if one of these weekdays has begun since the last check.</summary>
    static void ResetHotStreakIfNeeded(DayOfWeek[] resetDays)
    {
        // Players can't keep their streak by setting the clock back.
        if (HotStreakPref.HasClockGoneBack) ResetHotStreakLevel();

        var now = Run.Current.Clock.Now;
        var lastCheck = HotStreakPref.LastTimeCheckedForReset;  // a stored time in the future is read as now
        var lastDate = lastCheck == null ? now.Date : LocalTime.Of(lastCheck.Value).Date;
        int daysSince = (now.Date - lastDate).Days;
        int daysToCheck = Math.Min(daysSince, 7);  // after a week, every weekday has begun
        var weekdaysSince = Enumerable.Range(1, daysToCheck).Select(day => lastDate.AddDays(day).DayOfWeek);
        if (weekdaysSince.Any(resetDays.Contains)) ResetHotStreakLevel();
        HotStreakPref.NoteResetCheck(now);
    }

    /// <summary>Counts one more win in a row. Called when the player has won a level.</summary>
    public static void IncreaseLevel()
    {
        if (IsActive()) HotStreakPref.Level++;
    }

    /// <summary>Ends the streak. Called when the player has lost a level.</summary>
    public static void ResetHotStreakLevel()
    {
        if (IsActive()) HotStreakPref.Level = 0;
    }

    public static void RequestToShowPopups() =>
        WinEvents.RequestGreeting(PopupName.HotStreakInfo, IsActive(), HotStreakPref.LastGreetingTimeKey);
}
