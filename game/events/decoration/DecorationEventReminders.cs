using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Schedules the fair's reminders: when the player stays away, at half time, before the end, and for the special offer.</summary>
sealed class DecorationEventReminders(DecorationEventContainer fair, DateTimeOffset now)
{
    readonly DecorationEventConfig config = fair.DecorationEventConfig;

    static Reminder[] All =>
    [
        NotificationController.NotifIdDecorationAfterOneDay, NotificationController.NotifIdDecorationHalfTimeForPlacedItem,
        NotificationController.NotifIdDecorationHalfTimeForNotPlacedItem, NotificationController.NotifIdDecorationBeforeEnd,
        NotificationController.NotifIdDecorationSpecialOffer,
    ];

    /// <summary>Cancels the earlier reminders, and schedules new ones if the fair is open.</summary>
    public void CheckForNotification()
    {
        foreach (var reminder in All) reminder.Cancel();
        if (!fair.IsCurrentlyActivated || fair.IsComplete) return;
        if (fair.Prefs.StartTime is not { } start) return;
        if (fair.Prefs.FinishTime is not { } finish) return;

        var days = config.decorationEventNotificationConfig;
        // Despite its name, the first reminder comes after as many days as the configuration says.
        Schedule(NotificationController.NotifIdDecorationAfterOneDay, NotificationHelper.CreateDecorationEventAfterOneDayNotification,
            now.AddDays(days.sendNotifAfterUserDidntComeBackInDay));
        ScheduleForHalfTime(start + (finish - start) / 2);
        Schedule(NotificationController.NotifIdDecorationBeforeEnd, NotificationHelper.CreateDecorationEventBeforeEnd,
            finish.AddDays(-days.daysBeforeFinishEvent));
        // The last special offer is expected to end with the fair, so this is the day on which it begins.
        Schedule(NotificationController.NotifIdDecorationSpecialOffer, NotificationHelper.CreateDecorationEventSpecialOffer,
            finish.AddDays(-config.decorationEventSpecialOfferConfig.specialOfferActiveDaysDuration));
    }

    /// <summary>The text depends on whether the player has already placed a decoration.</summary>
    void ScheduleForHalfTime(DateTimeOffset day)
    {
        if (fair.Prefs.CollectedMapItemCount > 0)
        {
            Schedule(NotificationController.NotifIdDecorationHalfTimeForPlacedItem,
                NotificationHelper.CreateDecorationEventHalfTimePlacedItemUsers, day);
        }
        else
        {
            Schedule(NotificationController.NotifIdDecorationHalfTimeForNotPlacedItem,
                NotificationHelper.CreateDecorationEventHalfTimeNotPlacedItemUsers, day);
        }
    }

    /// <summary>
    /// Schedules a reminder for this day, at a random one of the hours in the configuration. Does nothing if that time has passed, or if
    /// the fair is over by then.
    /// </summary>
    void Schedule(Reminder reminder, Func<DateTimeOffset, int> createNotification, DateTimeOffset day)
    {
        var hours = config.decorationEventNotificationConfig.noitficationHours;
        var midnight = LocalTime.Of(day).Date;
        int hour = hours[Run.Current.VisualRandom.Next(hours.Count)];
        var time = LocalTime.At(midnight.AddHours(hour));
        if (time > now && time < fair.Prefs.FinishTime) reminder.Replace(createNotification(time));
    }
}
