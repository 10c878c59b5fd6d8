using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Schedules the notifications that remind the player of the claw.</summary>
static class LuckyClawReminders
{
    /// <summary>
    /// Replaces the earlier notifications. There are two on each day of the coming week on which the claw is open. If the clock was set
    /// back, the player has already had the days before their last visit to the shop. These days get no notification.
    /// </summary>
    public static void Schedule(IEnumerable<DayOfWeek> days)
    {
        foreach (int id in LuckyClawPref.ReminderIds) NotificationHelper.CancelNotification(id);
        var now = LocalTime.Now;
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
