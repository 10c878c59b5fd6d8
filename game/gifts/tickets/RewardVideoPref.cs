namespace Wemble.Gifts;

/// <summary>
/// The stored state of the garden cinema. A cycle starts with the first ticket and lasts a day; the names of the values call it "video
/// day". SAVE: don't change the key names.
/// </summary>
static class RewardVideoPref
{
    const string RunningKey = "adv_video_is_start_video_day", StartKey = "adv_video_start_video_day", TicketsKey = "adv_video_ticket_count",
        LastKey = "adv_video_last_video_time", GoldKey = "adv_gold_video_count";

    static DateTimeOffset Now => Run.Current.Clock.Now;

    /// <summary>Whether a cycle is running.</summary>
    public static bool IsVideoDayStart { get => Stored.Bool(RunningKey); set => Stored.Set(RunningKey, value); }

    /// <summary>When the cycle started. It may lie in the future, if the clock was set back.</summary>
    public static DateTimeOffset StartVideoDay
    {
        get => Run.Current.Get<Prefs>().Time(StartKey) ?? Now;
        set => Stored.Set(StartKey, value);
    }
    public static DateTimeOffset LastVideoFinishedTime { get => Stored.PastLocalTime(LastKey) ?? Now; set => Stored.Set(LastKey, value); }
    public static int TicketCount { get => Stored.Count(TicketsKey); set => Stored.SetCount(TicketsKey, value); }

    /// <summary>Only for reports. The game never raises this number.</summary>
    public static int GoldVideoCount { get => Stored.Count(GoldKey); set => Stored.SetCount(GoldKey, value); }
}
