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

        // Days before the last visit to the shop get no notification. This is only a safeguard, because LastTimeShopOpened is never later
        // than now.
        var lastShopVisit = LuckyClawPref.LastTimeShopOpened;
        var shopDay = lastShopVisit == null ? now.Date : LocalTime.Of(lastShopVisit.Value).Date;

        LuckyClawPref.ReminderIds =
        [
            .. from day in days
               from hour in (int[])[11, 19]
               let time = now.Date.AddDays(TimeUtil.DaysBetween(now.DayOfWeek, day)).AddHours(hour)
               where time >= now && time.Date >= shopDay
               select NotificationHelper.CreateLuckyClaw(LocalTime.At(time)),
        ];
    }
}
