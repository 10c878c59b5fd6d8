using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Twice on each of the claw's days in the coming week.</summary>
static class LuckyClawReminders
{
    public static void Schedule(IEnumerable<DayOfWeek> days)
    {
        foreach (int id in LuckyClawPref.ReminderIds) NotificationHelper.CancelNotification(id);
        var now = LocalTime.Now;
        var shopDay = LuckyClawPref.LastTimeShopOpened is { } opened ? LocalTime.Of(opened).Date : now.Date;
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
