using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Up to four reminders while the fair runs, drawn up anew at every check.</summary>
sealed class DecorationEventReminders(DecorationEventContainer fair, DateTimeOffset now)
{
    readonly DecorationEventConfig config = fair.DecorationEventConfig;

    static Reminder[] All =>
    [
        NotificationController.NotifIdDecorationAfterOneDay, NotificationController.NotifIdDecorationHalfTimeForPlacedItem,
        NotificationController.NotifIdDecorationHalfTimeForNotPlacedItem, NotificationController.NotifIdDecorationBeforeEnd,
        NotificationController.NotifIdDecorationSpecialOffer,
    ];

    public void CheckForNotification()
    {
        foreach (var reminder in All) reminder.Cancel();
        if (!fair.IsCurrentlyActivated || fair.IsComplete || fair.Prefs is not { StartTime: { } start, FinishTime: { } finish }) return;
        var days = config.decorationEventNotificationConfig;
        Set(NotificationController.NotifIdDecorationAfterOneDay, NotificationHelper.CreateDecorationEventAfterOneDayNotification,
            now.AddDays(days.sendNotifAfterUserDidntComeBackInDay));
        SetForHalfTime(start + (finish - start) / 2);
        Set(NotificationController.NotifIdDecorationBeforeEnd, NotificationHelper.CreateDecorationEventBeforeEnd, finish.AddDays(-days.daysBeforeFinishEvent));
        Set(NotificationController.NotifIdDecorationSpecialOffer, NotificationHelper.CreateDecorationEventSpecialOffer,
            finish.AddDays(-config.decorationEventSpecialOfferConfig.specialOfferActiveDaysDuration));
    }

    void SetForHalfTime(DateTimeOffset day)
    {
        if (fair.Prefs.CollectedMapItemCount > 0)
            Set(NotificationController.NotifIdDecorationHalfTimeForPlacedItem, NotificationHelper.CreateDecorationEventHalfTimePlacedItemUsers, day);
        else Set(NotificationController.NotifIdDecorationHalfTimeForNotPlacedItem, NotificationHelper.CreateDecorationEventHalfTimeNotPlacedItemUsers, day);
    }

    /// <summary>At one of the listed hours of that day, unless that has passed, or the fair has by then.</summary>
    void Set(Reminder reminder, Func<DateTimeOffset, int> create, DateTimeOffset day)
    {
        var hours = config.decorationEventNotificationConfig.noitficationHours;
        var at = LocalTime.At(LocalTime.Of(day).Date.AddHours(hours[Run.Current.VisualRandom.Next(hours.Count)]));
        if (at > now && at < fair.Prefs.FinishTime) reminder.Replace(create(at));
    }
}
