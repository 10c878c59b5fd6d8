using static Wemble.Ui.NotificationHelper;

namespace Wemble.Ui;

/// <summary>
/// Lists the reminders of the features, except those of the lucky claw. It also schedules the reminders that belong to no feature: that the
/// player's hearts are full, and that the player hasn't played for some time.
/// </summary>
/// <remarks>SAVE: don't change the keys of the reminders.</remarks>
public sealed class NotificationController : Component
{
    public static Reminder NotifIdSunflowerStart => new("notif_sunflower_start");
    public static Reminder NotifIdSunflowerEnd => new("notif_sunflower_end");
    public static Reminder NotifIdBeginnersLuckStart => new("notif_beginnersLuck_start");
    public static Reminder NotifIdBeginnersLuckEnd => new("notif_beginnersLuck_end");
    public static Reminder NotifIdTournamentEnd => new("notif_tournament_end");
    public static Reminder NotifIdRocketTournamentEnd => new("notif_rocket_tournament_end");
    public static Reminder NotifIdEndless => new("notif_endless");
    public static Reminder NotifIdSeasonPass => new("notif_seasonpass");
    public static Reminder NotifIdDecorationAfterOneDay => new("notif_decoration_after_one_day");
    public static Reminder NotifIdDecorationHalfTimeForPlacedItem => new("notif_decoration_half_time_for_placed_users");
    public static Reminder NotifIdDecorationHalfTimeForNotPlacedItem => new("notif_decoration_half_time_for_not_placed_users");
    public static Reminder NotifIdDecorationSpecialOffer => new("notif_decoration_special_offer");
    public static Reminder NotifIdDecorationBeforeEnd => new("notif_decoration_before_end");

    /// <param name="day">The day of the daily reward, from 1 to 7.</param>
    public static Reminder NotifIdDailyReward(int day) => new($"notif_daily_reward_{day}");

    static Reminder NotifIdHeart => new("notif_heart_id");
    static Reminder NotifIdInActiveSessionFourHours => new("notif_inactive_session_four_hours");
    static Reminder NotifIdInActiveSessionThreeDays => new("notif_inactive_session_three_days");
    static Reminder NotifIdInActiveUserFirst => new("notif_inactive_user_first");
    static Reminder NotifIdInActiveUserSecond => new("notif_inactive_user_second");

    protected override void Started()
    {
        // The reminder about hearts is cancelled at once, not together with the others: if the player leaves the window in the meantime, a
        // new one is made, and that must stay.
        NotifIdHeart.Cancel();
        Run.Get<FirstFrame>().RunAfter(ScheduleInactivityReminders);
    }

    /// <summary>Replaces the reminders for players who stay away, so that their time counts from this start of the game.</summary>
    static void ScheduleInactivityReminders()
    {
        // The reminder after four hours is only for the first start. Later starts cancel it but keep its id, to know that there was one.
        var firstReminder = NotifIdInActiveSessionFourHours;
        if (firstReminder.NotificationId == None) firstReminder.Replace(CreateUserFirstSession(hours: 4));
        else CancelNotification(firstReminder.NotificationId);
        NotifIdInActiveSessionThreeDays.Replace(CreateInActiveUserNotification(days: 3));
        NotifIdInActiveUserFirst.Replace(CreateInActiveUserNotification(days: 7));
        NotifIdInActiveUserSecond.Replace(CreateInActiveUserNotification(days: 21));
    }

    protected override void Quitting() => UpdateHeartReminder(isAway: true);
    protected override void Paused(bool isPaused) => UpdateHeartReminder(isPaused);
    protected override void Focused(bool isFocused) => UpdateHeartReminder(!isFocused);

    /// <summary>
    /// When the player leaves the game, schedules the reminder that all hearts are full. When the player is back, cancels it.
    /// </summary>
    static void UpdateHeartReminder(bool isAway)
    {
        var stock = MainContainer.MetaInventory;
        if (!isAway || stock.HeartInfinitActive || stock.NeededHeart == 0)
        {
            NotifIdHeart.Cancel();
            return;
        }
        // If the player minimises the window, this is called twice: the game is paused, and it loses the focus. Schedule only one reminder.
        if (NotifIdHeart.NotificationId != None) return;
        double minutesSinceLastHeart = (Run.Current.Clock.Utc - stock.HeartLastTime).TotalMinutes;
        double minutesForMissingHearts = stock.NeededHeart * (double)MainContainer.GameEconomyConfig.TimeToRefill;
        NotifIdHeart.Replace(CreateHeartNotification(minutesForMissingHearts - minutesSinceLastHeart));
    }
}
