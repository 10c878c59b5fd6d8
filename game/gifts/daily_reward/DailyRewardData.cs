namespace Wemble.Gifts;

/// <summary>The stored state of the daily rewards. SAVE: don't change the key names.</summary>
public static class DailyRewardData
{
    /// <summary>After this many daily rewards, the progress bar starts again from 0.</summary>
    public const int DaysPerRound = 30;

    const string KeyActive = "game_daily_reward_active", KeyCount = "game_daily_reward_count",
        KeyCailm = "game_daily_reward_last_claim_time";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool Active { get => Stored.Bool(KeyActive); set => Stored.Set(KeyActive, value); }

    /// <summary>How many daily rewards the player has got. It is a count, not a time.</summary>
    public static int Time { get => Stored.Count(KeyCount); set => Stored.SetCount(KeyCount, value); }

    /// <summary>Despite its name, this is the time when the dialog was last requested.</summary>
    public static DateTimeOffset LastClaimTime
    {
        get => Stored.PastLocalTime(KeyCailm) ?? Run.Current.Clock.Utc;
        set => Stored.Set(KeyCailm, value);
    }

    /// <summary>Whether the player has got the box of this day in the current round.</summary>
    public static bool IsProgressDailyRewardGiven(int day) => Stored.Bool(GivenKey(day));
    public static void SaveProgressDailyRewardGiven(int day) => Stored.Set(GivenKey(day), 1);

    /// <summary>Forgets which boxes the player has got, so that all of them can be won again.</summary>
    public static void DeleteProgressDailyRewardsPref()
    {
        for (int day = 0; day <= DaysPerRound; day++) Prefs.Delete(GivenKey(day));
    }

    static string GivenKey(int day) => $"Day_{day}_Daily_Progress_Reward";
}
