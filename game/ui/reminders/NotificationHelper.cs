namespace Wemble.Ui;

/// <summary>
/// Schedules reminders, in the language of the moment. Each call returns an id: hand it to its <see cref="Reminder"/>,
/// <c>NotificationController.NotifIdEndless.Replace(NotificationHelper.CreateEndlessTreasure(at))</c>.
/// </summary>
public static class NotificationHelper
{
    public const string HeartChannelId = "heart", DailyRewardChannelId = "daily_reward", InActiveUserChannelId = DailyRewardChannelId,
        EventChannelId = "event", TournamentChannelId = "tournament", EndlessTreasureChannelId = "endless_treasure",
        LuckyClawChannelId = "lucky_claw", SeasonPassChannelId = "season_pass", DecorationChannelId = "decoration";

    /// <summary>The id of no reminder.</summary>
    public const int None = -1;

    const string GeneralTitle = "General/Title1";

    static DateTimeOffset Now => Run.Current.Clock.Utc;

    public static void CancelNotification(int id)
    {
        if (id != None) Run.Current.Get<Notices>().Cancel(id);
    }

    public static int CreateUserFirstSession(int hours) =>
        Schedule(InActiveUserChannelId, Now.AddHours(hours), GeneralTitle, $"SessionBack/Text{Any(2)}");

    public static int CreateHeartNotification(double minute) =>
        Schedule(HeartChannelId, Now.AddMinutes(minute), GeneralTitle, $"Heart/Text{Next("notif_heart_text_index", 4)}");

    public static int CreateDailyRewardNotification(DateTimeOffset fireTime) =>
        Schedule(DailyRewardChannelId, fireTime, "DailyReward/Title1", $"DailyReward/Text{Next("notif_daily_reward_index", 5)}");

    public static int CreateInActiveUserNotification(int day) =>
        Schedule(InActiveUserChannelId, Now.AddDays(day), GeneralTitle, $"Inactive/Text{Next("notif_user_not_active_index", 5)}");

    public static int CreateStartSunflower(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "Sunflower/Title1", $"Sunflower/Start/Text{Any(2)}");

    public static int CreateEndSunflower(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "Sunflower/Title1", $"Sunflower/End/Text{Any(3)}");

    public static int CreateStartBeginnersLuck(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "BeginnersLuck/Title1", $"BeginnersLuck/Start/Text{Any(2)}");

    public static int CreateEndBeginnersLuck(DateTimeOffset fireTime) =>
        Schedule(EventChannelId, fireTime, "BeginnersLuck/Title1", $"BeginnersLuck/End/Text{Any(3)}");

    public static int CreateEndTournament(DateTimeOffset fireTime) =>
        Schedule(TournamentChannelId, fireTime, "Tournament/Title1", $"Tournament/End/Text{Any(3)}");

    public static int CreateEndRocketTournament(DateTimeOffset fireTime) =>
        Schedule(TournamentChannelId, fireTime, "RocketTournament/Title1", $"RocketTournament/End/Text{Any(3)}");

    public static int CreateLuckyClaw(DateTimeOffset fireTime) =>
        Schedule(LuckyClawChannelId, fireTime, "LuckyClaw/Title1", $"LuckyClaw/Text{Any(3)}");

    public static int CreateEndlessTreasure(DateTimeOffset fireTime)
    {
        int pair = Any(4);
        return Schedule(EndlessTreasureChannelId, fireTime, $"Endless/Title{pair}", $"Endless/End/Text{pair}");
    }

    /// <param name="scenarioIndex">0 to 2.</param>
    public static int CreateSeasonPass(DateTimeOffset fireTime, int scenarioIndex) =>
        Schedule(SeasonPassChannelId, fireTime, "SeasonPass/Title", $"SeasonPass/Text{scenarioIndex + 1}");

    public static int CreateDecorationEventAfterOneDayNotification(DateTimeOffset fireTime) => Decoration(fireTime, "OneDayNotif", Any(3));
    public static int CreateDecorationEventHalfTimePlacedItemUsers(DateTimeOffset fireTime) => Decoration(fireTime, "HalfEvent/PlacedItem");
    public static int CreateDecorationEventHalfTimeNotPlacedItemUsers(DateTimeOffset fireTime) => Decoration(fireTime, "HalfEvent/notPlaced");
    public static int CreateDecorationEventBeforeEnd(DateTimeOffset fireTime) => Decoration(fireTime, "BeforeFinish");
    public static int CreateDecorationEventSpecialOffer(DateTimeOffset fireTime) => Decoration(fireTime, "SpecialOffer");

    static int Decoration(DateTimeOffset fireTime, string kind, int? pair = null) =>
        Schedule(DecorationChannelId, fireTime, $"DecorationEvent/{kind}/Title{pair}", $"DecorationEvent/{kind}/Text{pair}");

    static int Schedule(string channel, DateTimeOffset at, string title, string text) =>
        Run.Current.Get<Notices>().Schedule(channel, TranslationUtil.Get($"Notification/{title}"), TranslationUtil.Get($"Notification/{text}"), at);

    /// <summary>The number of one of so many texts, from 1.</summary>
    static int Any(int texts) => Run.Current.VisualRandom.Next(texts) + 1;

    /// <summary>The same, by turns. SAVE: the keys.</summary>
    static int Next(string key, int texts)
    {
        var prefs = Run.Current.Get<Prefs>();
        int index = prefs.Int(key) is var stored and >= 0 && stored < texts ? stored : 0;
        prefs.Set(key, index + 1);
        return index + 1;
    }
}
