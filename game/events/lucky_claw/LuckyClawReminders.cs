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
        var lastShopVisit = LuckyClawPref.LastTimeShopOpened;
        var earliestDay = lastShopVisit == null ? now.Date : LocalTime.Of(lastShopVisit.Value).Date;

        LuckyClawPref.ReminderIds =
        [
            .. from day in days
               from hour in (int[])[11, 19]
               let time = now.Date.AddDays(TimeUtil.DaysBetween(now.DayOfWeek, day)).AddHours(hour)
               where time >= now && time.Date >= earliestDay
               select NotificationHelper.CreateLuckyClaw(LocalTime.At(time)),
        ];
    }
}
