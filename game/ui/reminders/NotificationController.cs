using static Wemble.Ui.NotificationHelper;

namespace Wemble.Ui;

/// <summary>The places of all reminders, and those that belong to no feature: come back, hearts are full. SAVE: the keys.</summary>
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

    /// <param name="day">1 to 7.</param>
    public static Reminder NotifIdDailyReward(int day) => new($"notif_daily_reward_{day}");

    static Reminder NotifIdHeart => new("notif_heart_id");
    static Reminder NotifIdInActiveSessionFourHours => new("notif_inactive_session_four_hours");
    static Reminder NotifIdInActiveSessionThreeDays => new("notif_inactive_session_three_days");
    static Reminder NotifIdInActiveUserFirst => new("notif_inactive_user_first");
    static Reminder NotifIdInActiveUserSecond => new("notif_inactive_user_second");

    protected override void Started()
    {
        NotifIdHeart.Cancel();  // not later: the player may look away at once, and that makes a new one
        Run.Get<FirstPicture>().Then(RemindLater);
    }

    static void RemindLater()
    {
        // Its id stays: that tells every later start that it is not the first.
        if (NotifIdInActiveSessionFourHours.Id == None) NotifIdInActiveSessionFourHours.Replace(CreateUserFirstSession(hours: 4));
        else CancelNotification(NotifIdInActiveSessionFourHours.Id);
        NotifIdInActiveSessionThreeDays.Replace(CreateInActiveUserNotification(day: 3));
        NotifIdInActiveUserFirst.Replace(CreateInActiveUserNotification(day: 7));
        NotifIdInActiveUserSecond.Replace(CreateInActiveUserNotification(day: 21));
    }

    protected override void Quitting() => SetAway(true);
    protected override void Paused(bool now) => SetAway(now);
    protected override void Focused(bool now) => SetAway(!now);

    static void SetAway(bool isAway)
    {
        var stock = MainContainer.MetaInventory;
        if (!isAway || stock.HeartInfinitActive || stock.NeededHeart == 0)
        {
            NotifIdHeart.Cancel();
            return;
        }
        if (NotifIdHeart.Id != None) return;  // planned already: a window that is minimised tells of it twice
        double elapsed = (Run.Current.Clock.Utc - stock.HeartLastTime).TotalMinutes;
        NotifIdHeart.Replace(CreateHeartNotification(stock.NeededHeart * (double)MainContainer.GameEconomyConfig.TimeToRefill - elapsed));
    }
}
