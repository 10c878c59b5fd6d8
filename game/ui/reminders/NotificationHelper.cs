namespace Wemble.Ui;

/// <summary>
/// Schedules notifications that remind the player of the game. Their texts are in the present language. Each method returns the id of the
/// notification. Pass it to the <see cref="Reminder"/> of the same kind:
/// <c>NotificationController.NotifIdEndless.Replace(NotificationHelper.CreateEndlessTreasure(fireTime))</c>.
/// SAVE: don't change the keys that begin with "notif_".
/// </summary>
public static class NotificationHelper
{
    public const string HeartChannelId = "heart", DailyRewardChannelId = "daily_reward", InActiveUserChannelId = DailyRewardChannelId,
        EventChannelId = "event", TournamentChannelId = "tournament", EndlessTreasureChannelId = "endless_treasure",
        LuckyClawChannelId = "lucky_claw", SeasonPassChannelId = "season_pass", DecorationChannelId = "decoration";

    /// <summary>The id that means: no notification.</summary>
    public const int None = -1;

    const string GeneralTitle = "General/Title1";

    static DateTimeOffset Now => Run.Current.Clock.Utc;

    public static void CancelNotification(int id)
    {
        if (id != None) Run.Current.Get<Notices>().Cancel(id);
    }

    /// <summary>Asks a new player to come back.</summary>
    public static int CreateUserFirstSession(int hours) =>
        Schedule(InActiveUserChannelId, Now.AddHours(hours), GeneralTitle, $"SessionBack/Text{DrawNumberUpTo(2)}");

    public static int CreateHeartNotification(double minutes) =>
        Schedule(HeartChannelId, Now.AddMinutes(minutes), GeneralTitle, $"Heart/Text{TakeNextNumber("notif_heart_text_index", 4)}");

    public static int CreateDailyRewardNotification(DateTimeOffset fireTime) =>
        Schedule(DailyRewardChannelId, fireTime, "DailyReward/Title1", $"DailyReward/Text{TakeNextNumber("notif_daily_reward_index", 5)}");

    public static int CreateInActiveUserNotification(int days) =>
        Schedule(InActiveUserChannelId, Now.AddDays(days), GeneralTitle,
            $"Inactive/Text{TakeNextNumber("notif_user_not_active_index", 5)}");

    public static int CreateStartSunflower(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "Sunflower/Title1", $"Sunflower/Start/Text{DrawNumberUpTo(2)}");

    public static int CreateEndSunflower(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "Sunflower/Title1", $"Sunflower/End/Text{DrawNumberUpTo(3)}");

    public static int CreateStartBeginnersLuck(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "BeginnersLuck/Title1", $"BeginnersLuck/Start/Text{DrawNumberUpTo(2)}");

    public static int CreateEndBeginnersLuck(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "BeginnersLuck/Title1", $"BeginnersLuck/End/Text{DrawNumberUpTo(3)}");

    public static int CreateEndTournament(DateTimeOffset fireTime) =>
        Schedule(TournamentChannelId, fireTime, "Tournament/Title1", $"Tournament/End/Text{DrawNumberUpTo(3)}");

    public static int CreateEndRocketTournament(DateTimeOffset fireTime) =>
        Schedule(TournamentChannelId, fireTime, "RocketTournament/Title1", $"RocketTournament/End/Text{DrawNumberUpTo(3)}");

    public static int CreateLuckyClaw(DateTimeOffset fireTime) =>
        Schedule(LuckyClawChannelId, fireTime, "LuckyClaw/Title1", $"LuckyClaw/Text{DrawNumberUpTo(3)}");

    public static int CreateEndlessTreasure(DateTimeOffset fireTime)
    {
        int number = DrawNumberUpTo(4);  // each title belongs to the text with the same number
        return Schedule(EndlessTreasureChannelId, fireTime, $"Endless/Title{number}", $"Endless/End/Text{number}");
    }

    /// <param name="scenarioIndex">Which of the three texts to use, from 0 to 2.</param>
    public static int CreateSeasonPass(DateTimeOffset fireTime, int scenarioIndex) =>
        Schedule(SeasonPassChannelId, fireTime, "SeasonPass/Title", $"SeasonPass/Text{scenarioIndex + 1}");

    public static int CreateDecorationEventAfterOneDayNotification(DateTimeOffset fireTime) =>
        ScheduleDecoration(fireTime, "OneDayNotif", DrawNumberUpTo(3));
    public static int CreateDecorationEventHalfTimePlacedItemUsers(DateTimeOffset fireTime) =>
        ScheduleDecoration(fireTime, "HalfEvent/PlacedItem");
    public static int CreateDecorationEventHalfTimeNotPlacedItemUsers(DateTimeOffset fireTime) =>
        ScheduleDecoration(fireTime, "HalfEvent/notPlaced");
    public static int CreateDecorationEventBeforeEnd(DateTimeOffset fireTime) => ScheduleDecoration(fireTime, "BeforeFinish");
    public static int CreateDecorationEventSpecialOffer(DateTimeOffset fireTime) => ScheduleDecoration(fireTime, "SpecialOffer");

    /// <param name="number">The number of the title and of the text, if there are several.</param>
    static int ScheduleDecoration(DateTimeOffset fireTime, string kind, int? number = null) =>
        Schedule(DecorationChannelId, fireTime, $"DecorationEvent/{kind}/Title{number}", $"DecorationEvent/{kind}/Text{number}");

    /// <param name="titleTerm">The term of the title, without "Notification/".</param>
    static int Schedule(string channel, DateTimeOffset fireTime, string titleTerm, string textTerm)
    {
        string title = TranslationUtil.Get($"Notification/{titleTerm}");
        string text = TranslationUtil.Get($"Notification/{textTerm}");
        return Run.Current.Get<Notices>().Schedule(channel, title, text, fireTime);
    }

    /// <summary>Draws a random number from 1 to <paramref name="textCount"/>, to choose one of several texts.</summary>
    static int DrawNumberUpTo(int textCount) => Run.Current.VisualRandom.Next(textCount) + 1;

    /// <summary>Chooses the texts in turn: returns 1 at the first call, then 2, and after the last one 1 again.</summary>
    /// <param name="key">The key under which the last number is saved.</param>
    static int TakeNextNumber(string key, int textCount)
    {
        var prefs = Run.Current.Get<Prefs>();
        int lastNumber = prefs.Int(key);
        if (lastNumber < 0 || lastNumber >= textCount) lastNumber = 0;
        int number = lastNumber + 1;
        prefs.Set(key, number);
        return number;
    }
}
