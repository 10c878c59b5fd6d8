using Wemble.AdsAnalytics;
using Wemble.Host;

namespace Wemble.Gifts;

/// <summary>The cycle of tickets. SAVE: the key names.</summary>
static class RewardVideoPref
{
    const string RunningKey = "adv_video_is_start_video_day", StartKey = "adv_video_start_video_day", TicketsKey = "adv_video_ticket_count",
        LastKey = "adv_video_last_video_time", GoldKey = "adv_gold_video_count";

    static DateTimeOffset Now => Run.Current.Clock.Now;

    public static bool IsVideoDayStart { get => AdvPrefs.Int(RunningKey) == 1; set => AdvPrefs.Set(RunningKey, value ? 1 : 0); }
    public static DateTimeOffset StartVideoDay { get => AdvPrefs.Moment(StartKey) ?? Now; set => AdvPrefs.Set(StartKey, value); }
    public static DateTimeOffset LastVideoFinishedTime { get => AdvPrefs.Moment(LastKey) ?? Now; set => AdvPrefs.Set(LastKey, value); }
    public static int TicketCount { get => AdvPrefs.Int(TicketsKey); set => AdvPrefs.Set(TicketsKey, Math.Max(0, value)); }
    public static int GoldVideoCount { get => AdvPrefs.Int(GoldKey); set => AdvPrefs.Set(GoldKey, Math.Max(0, value)); }
}
