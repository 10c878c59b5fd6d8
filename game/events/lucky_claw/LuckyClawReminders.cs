using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Schedules the notifications that remind the player of the claw.</summary>
static class LuckyClawReminders
{
    /// <summary>Replaces the earlier notifications by two for each day of the coming week on which the claw is open.</summary>
    public static void Schedule(IEnumerable<DayOfWeek> days)
    {
        foreach (int id in LuckyClawPref.ReminderIds) NotificationHelper.CancelNotification(id);
        var now = LocalTime.Now;

        // If the player's last visit to the shop lies in the future, the clock was set back. The days before that visit get no
        // notification, because they have already passed for the player.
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
