using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Schedules the notifications that remind the player of the claw.</summary>
static class LuckyClawReminders
{
    /// <summary>
    /// Replaces the earlier notifications. The player gets two on each day of the coming week on which the claw is open, at 11 and at 19
    /// o'clock.
    /// </summary>
    public static void Schedule(IEnumerable<DayOfWeek> days)
    {
        foreach (int id in LuckyClawPref.ReminderIds) NotificationHelper.CancelNotification(id);
        var now = LocalTime.Now;
        var earliest = FindEarliestTime(now);
        LuckyClawPref.ReminderIds =
        [
            .. from day in days
               from hour in (int[])[11, 19]
               let time = now.Date.AddDays(TimeUtil.DaysBetween(now.DayOfWeek, day)).AddHours(hour)
               where time >= earliest
               select NotificationHelper.CreateLuckyClaw(LocalTime.At(time)),
        ];
    }

    /// <summary>The notifications can begin now, but not before the day on which the player last opened the shop.</summary>
    static DateTime FindEarliestTime(DateTime now)
    {
        if (LuckyClawPref.LastTimeShopOpened is not { } shopVisit) return now;
        var shopDay = LocalTime.Of(shopVisit).Date;
        return shopDay > now ? shopDay : now;
    }
}
