using System.Globalization;
using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>How the piggy bank stands. SAVE: the key names; moments are file times, as decimal text.</summary>
public static class PiggyBankPrefs
{
    const string KeyLastBuyLevel = "piggy_bank_buy_last_level", KeyIsUserSeeFull = "piggy_bank_is_user_see_full";

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static DateTimeOffset Now => Run.Current.Clock.Utc;

    public static bool IsActive { get => Prefs.Int("piggy_bank_active") == 1; set => Save("piggy_bank_active", value ? 1 : 0); }
    public static bool IsTimerActive { get => Prefs.Int("piggy_bank_timer_active") == 1; set => Save("piggy_bank_timer_active", value ? 1 : 0); }
    public static bool IsFull { get => Prefs.Int("piggy_bank_full") == 1; set => Save("piggy_bank_full", value ? 1 : 0); }
    public static bool IsUserSeeNew { get => Prefs.Int("piggy_bank_is_user_see_new") == 1; set => Save("piggy_bank_is_user_see_new", value ? 1 : 0); }

    public static int CoinCount { get => Prefs.Int("piggy_bank_coin_count"); set => Save("piggy_bank_coin_count", value); }
    public static int BuyCount { get => Prefs.Int("piggy_bank_buy_count"); set => Save("piggy_bank_buy_count", value); }
    public static int LastLevelBuy { get => Prefs.Int(KeyLastBuyLevel); set => Save(KeyLastBuyLevel, value); }

    public static DateTimeOffset StartTime { get => Time("piggy_bank_start_time") ?? Now; set => Save("piggy_bank_start_time", value); }
    public static DateTimeOffset FinishTime { get => Time("piggy_bank_finish_time") ?? Now; set => Save("piggy_bank_finish_time", value); }
    public static DateTimeOffset LastBuyTime { get => Time("piggy_bank_buy_last_time") ?? default; set => Save("piggy_bank_buy_last_time", value); }
    public static DateTimeOffset IsUserSeeFullLastTime { get => Time(KeyIsUserSeeFull) ?? Now; set => Save(KeyIsUserSeeFull, value); }

    public static bool HasLastLevelBuy() => Prefs.Has(KeyLastBuyLevel);
    public static bool HasUserSeeLastTime() => Prefs.Has(KeyIsUserSeeFull);
    public static void DeleteUserSeeLastTime() => Prefs.Delete(KeyIsUserSeeFull);

    static DateTimeOffset? Time(string key) =>
        long.TryParse(Prefs.TextOrNull(key), CultureInfo.InvariantCulture, out long time) && time >= 0 && time <= DateTime.MaxValue.ToFileTimeUtc()
            ? new DateTimeOffset(DateTime.FromFileTimeUtc(time)) : null;

    static void Save(string key, int value)
    {
        Prefs.Set(key, Math.Max(0, value));
        Prefs.Save();
    }

    static void Save(string key, DateTimeOffset moment)
    {
        Prefs.Set(key, moment.ToFileTime().ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }
}
