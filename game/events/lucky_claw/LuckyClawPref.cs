using System.Globalization;
using Wemble.Host;

namespace Wemble.Events;

/// <summary>How far the player has come at the claw. SAVE: the key names, with their odd capitals.</summary>
public static class LuckyClawPref
{
    const string StateKey = "lucky_claw_state", FreeKey = "lucky_claw_free_amount", FilmsKey = "lucky_claw_Ad_watched_amount",
        PaidKey = "lucky_claw_purchase_amount", StageKey = "lucky_claw_stage", RoundKey = "lucky_cLaw_reward_round",
        FirstPurchaseKey = "lucky_claw_first_purchase", GoldenBallKey = "lucky_claw_golden_ball_received", CycleKey = "lucky_claw_last_time_played",
        DayEndKey = "finish_time_per_day", ShopKey = "last_time_shop_opened", ActiveKey = "is_active", RemindersKey = "notif_luckyclaw_Ids";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>How the next try is paid.</summary>
    public static LuckyClawStateType State { get => (LuckyClawStateType)Prefs.Int(StateKey, (int)LuckyClawStateType.Free); set => Write(StateKey, (int)value); }

    public static int FreeAmount { get => Prefs.Int(FreeKey); set => Write(FreeKey, value); }
    public static int AdWatchedAmount { get => Prefs.Int(FilmsKey); set => Write(FilmsKey, value); }
    public static int PurchaseAmount { get => Prefs.Int(PaidKey); set => Write(PaidKey, value); }
    public static int Stage { get => Prefs.Int(StageKey); set => Write(StageKey, value); }

    /// <summary>Tries since the stage began.</summary>
    public static int Round { get => Prefs.Int(RoundKey); set => Write(RoundKey, value); }

    public static bool IsFirstPurchaseReported { get => Prefs.Int(FirstPurchaseKey) == 1; set => Write(FirstPurchaseKey, value ? 1 : 0); }
    public static bool IsGoldenBallReported { get => Prefs.Int(GoldenBallKey) == 1; set => Write(GoldenBallKey, value ? 1 : 0); }
    public static bool IsActive { get => Prefs.Int(ActiveKey) == 1; set => Write(ActiveKey, value ? 1 : 0); }

    /// <summary>Since when progress has not been wiped.</summary>
    public static DateTimeOffset? CycleStart { get => Prefs.Time(CycleKey); set => Write(CycleKey, value); }
    public static DateTimeOffset? FinishTimePerDay { get => Prefs.Time(DayEndKey); set => Write(DayEndKey, value); }
    public static DateTimeOffset? LastTimeShopOpened { get => Prefs.Time(ShopKey); set => Write(ShopKey, value); }

    public static int[] ReminderIds
    {
        get => [.. Prefs.Text(RemindersKey).Split(',').Select(text => int.TryParse(text, CultureInfo.InvariantCulture, out int id) ? id : (int?)null).OfType<int>()];
        set
        {
            Prefs.Set(RemindersKey, string.Join(',', value));
            Prefs.Save();
        }
    }

    /// <summary>The count of today's films goes too.</summary>
    public static void Reset()
    {
        string[] keys =
        [
            "lucky_claw_first_time_for_today", "lucky_claw_last_time_watched", "lucky_claw_shown_count_for_today",
            FilmsKey, StateKey, CycleKey, FreeKey, PaidKey, StageKey, FirstPurchaseKey, GoldenBallKey, DayEndKey, RoundKey,
        ];
        foreach (string key in keys) Prefs.Delete(key);
        Prefs.Save();
    }

    static void Write(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }

    static void Write(string key, DateTimeOffset? moment)
    {
        if (moment is { } given) Prefs.Set(key, given);
        else Prefs.Delete(key);
        Prefs.Save();
    }
}
