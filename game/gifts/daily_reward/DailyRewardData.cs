using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Gifts;

/// <summary>How far the player is with the daily gift. SAVE: the key names.</summary>
public static class DailyRewardData
{
    /// <summary>After so many claims the bar begins anew.</summary>
    public const int Round = 30;

    const string KeyActive = "game_daily_reward_active", KeyCount = "game_daily_reward_count", KeyCailm = "game_daily_reward_last_claim_time";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool Active { get => Prefs.Int(KeyActive) == 1; set => Save(KeyActive, value ? 1 : 0); }

    /// <summary>The claims so far.</summary>
    public static int Time { get => Prefs.Int(KeyCount); set => Save(KeyCount, Math.Max(0, value)); }

    /// <summary>When the dialog was last asked for.</summary>
    public static DateTimeOffset LastClaimTime
    {
        get => Prefs.Time(KeyCailm) ?? Run.Current.Clock.Utc;
        set
        {
            Prefs.Set(KeyCailm, value);
            Prefs.Save();
        }
    }

    public static bool IsProgressDailyRewardGiven(int day) => Prefs.Int(GivenKey(day)) == 1;
    public static void SaveProgressDailyRewardGiven(int day) => Save(GivenKey(day), 1);

    public static void DeleteProgressDailyRewardsPref()
    {
        for (int day = 0; day <= Round; day++) Prefs.Delete(GivenKey(day));
    }

    static string GivenKey(int day) => $"Day_{day}_Daily_Progress_Reward";

    static void Save(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
