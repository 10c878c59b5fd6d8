namespace Wemble.Foundation;

/// <summary>
/// The stored state of the piggy bank, which won levels fill with coins and which the player can buy. SAVE: don't change the key names.
/// </summary>
public static class PiggyBankPrefs
{
    /// <summary>The key of the time when the dialog of the full piggy bank last opened by itself.</summary>
    public const string FullGreetedKey = "piggy_bank_is_user_see_full";

    const string KeyLastBuyLevel = "piggy_bank_buy_last_level";

    /// <summary>How long the player can buy a partly filled piggy bank before it is emptied.</summary>
    public static readonly TimeSpan Countdown = TimeSpan.FromHours(48);

    /// <summary>Keeps the countdown and the coins, in case a wrong clock ends the countdown too early.</summary>
    public static StoredPeriod Period => new("piggy_bank", Prefs, () =>
        ["piggy_bank_coin_count", "piggy_bank_timer_active", "piggy_bank_full", "piggy_bank_start_time", "piggy_bank_finish_time"]);

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static DateTimeOffset Now => Run.Current.Clock.Utc;

    public static bool IsActive { get => Stored.Bool("piggy_bank_active"); set => Stored.Set("piggy_bank_active", value); }

    /// <summary>Whether the <see cref="Countdown"/> runs.</summary>
    public static bool IsTimerActive { get => Stored.Bool("piggy_bank_timer_active"); set => Stored.Set("piggy_bank_timer_active", value); }
    public static bool IsFull { get => Stored.Bool("piggy_bank_full"); set => Stored.Set("piggy_bank_full", value); }

    /// <summary>Whether the map has already greeted the player with the new piggy bank.</summary>
    public static bool IsUserSeeNew
    {
        get => Stored.Bool("piggy_bank_is_user_see_new");
        set => Stored.Set("piggy_bank_is_user_see_new", value);
    }

    public static int CoinCount { get => Stored.Count("piggy_bank_coin_count"); set => Stored.SetCount("piggy_bank_coin_count", value); }
    public static int BuyCount { get => Stored.Count("piggy_bank_buy_count"); set => Stored.SetCount("piggy_bank_buy_count", value); }

    /// <summary>The level that the player had reached at the last purchase.</summary>
    public static int LastLevelBuy { get => Stored.Count(KeyLastBuyLevel); set => Stored.SetCount(KeyLastBuyLevel, value); }
    public static bool HasLastLevelBuy() => Prefs.Has(KeyLastBuyLevel);

    public static DateTimeOffset StartTime
    {
        get => Stored.PastTime("piggy_bank_start_time") ?? Now;
        set => Stored.Set("piggy_bank_start_time", value);
    }

    public static DateTimeOffset FinishTime
    {
        get => Stored.EndTime("piggy_bank_finish_time", Countdown) ?? Now;
        set => Stored.Set("piggy_bank_finish_time", value);
    }

    public static DateTimeOffset LastBuyTime
    {
        get => Stored.PastTime("piggy_bank_buy_last_time") ?? default;
        set => Stored.Set("piggy_bank_buy_last_time", value);
    }

    /// <summary>Lets the dialog of the full piggy bank open by itself again, without a pause.</summary>
    public static void DeleteUserSeeLastTime() => Prefs.Delete(FullGreetedKey);
}
