using System.Globalization;

namespace Wemble.Events;

/// <summary>The stored progress at the lucky claw. SAVE: don't change the key names, not even their odd capitals.</summary>
public static class LuckyClawPref
{
    const string StateKey = "lucky_claw_state", FreeKey = "lucky_claw_free_amount", VideosKey = "lucky_claw_Ad_watched_amount",
        PaidKey = "lucky_claw_purchase_amount", StageKey = "lucky_claw_stage", RoundKey = "lucky_cLaw_reward_round",
        FirstPurchaseKey = "lucky_claw_first_purchase", GoldenBallKey = "lucky_claw_golden_ball_received",
        ProgressStartKey = "lucky_claw_last_time_played",
        DayEndKey = "finish_time_per_day", ShopKey = "last_time_shop_opened", ActiveKey = "is_active", RemindersKey = "notif_luckyclaw_Ids";

    /// <summary>How the player pays for the next try.</summary>
    public static LuckyClawStateType State
    {
        get => (LuckyClawStateType)Stored.Int(StateKey, (int)LuckyClawStateType.Free);
        set => Stored.Set(StateKey, (int)value);
    }

    public static int FinishedFreeStages { get => Stored.Int(FreeKey); set => Stored.Set(FreeKey, value); }
    public static int FinishedVideoStages { get => Stored.Int(VideosKey); set => Stored.Set(VideosKey, value); }
    public static int FinishedPaidStages { get => Stored.Int(PaidKey); set => Stored.Set(PaidKey, value); }

    /// <summary>The index of the stage from which the next ball is drawn.</summary>
    public static int Stage { get => Stored.Int(StageKey); set => Stored.Set(StageKey, value); }

    /// <summary>How many tries the player has had in this stage.</summary>
    public static int Round { get => Stored.Int(RoundKey); set => Stored.Set(RoundKey, value); }

    public static bool IsFirstPurchaseReported { get => Stored.Bool(FirstPurchaseKey); set => Stored.Set(FirstPurchaseKey, value); }
    public static bool IsGoldenBallReported { get => Stored.Bool(GoldenBallKey); set => Stored.Set(GoldenBallKey, value); }

    /// <summary>Only stored. The game asks LuckyClawLogic.IsActive whether the claw is open.</summary>
    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    /// <summary>When the progress began. Null if there is none yet.</summary>
    public static DateTimeOffset? ProgressStart { get => Stored.PastTime(ProgressStartKey); set => Stored.Set(ProgressStartKey, value); }

    /// <summary>When the claw closes today.</summary>
    public static DateTimeOffset? ClosingTime
    {
        get => Stored.EndTime(DayEndKey, TimeSpan.FromDays(1));
        set => Stored.Set(DayEndKey, value);
    }

    public static DateTimeOffset? LastTimeShopOpened { get => Stored.PastTime(ShopKey); set => Stored.Set(ShopKey, value); }

    /// <summary>The ids of the scheduled notifications, stored as text with commas. Anything that isn't a number is skipped.</summary>
    public static int[] ReminderIds
    {
        get => [.. (Stored.Text(RemindersKey) ?? "").Split(',')
            .Select(text => int.TryParse(text, CultureInfo.InvariantCulture, out int id) ? id : (int?)null).OfType<int>()];
        set => Stored.Set(RemindersKey, string.Join(',', value));
    }

    /// <summary>
    /// The progress, which is deleted from time to time. The first three values count the videos that the player has watched today
    /// (<see cref="LuckyClawAdvController"/>). They are deleted too.
    /// </summary>
    public static StoredPeriod Period => new("lucky_claw", Run.Current.Get<Prefs>(), () =>
    [
        "lucky_claw_first_time_for_today", "lucky_claw_last_time_watched", "lucky_claw_shown_count_for_today",
        VideosKey, StateKey, ProgressStartKey, FreeKey, PaidKey, StageKey, FirstPurchaseKey, GoldenBallKey, DayEndKey, RoundKey,
    ]);
}
