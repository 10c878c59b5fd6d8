namespace Wemble.Events;

/// <summary>The stored state of the lucky wheel. SAVE: don't change the key names.</summary>
public static class LuckyWheelPref
{
    const string LastKey = "lucky_wheel_last_time_spinned", FirstKey = "lucky_wheel_first_time_watching_today",
        IndexKey = "lucky_wheel_selected_config_index", PaidKey = "lucky_wheel_paid_spin";

    /// <summary>When the wheel was last spun or reset for a new day, whichever is later. Null if neither has happened yet.</summary>
    public static DateTimeOffset? LastSpinOrReset => Stored.PastLocalTime(LastKey);
    public static void SetLastSpinOrReset(DateTimeOffset now) => Stored.Set(LastKey, now);

    /// <summary>Whether the player hasn't spun the wheel today.</summary>
    public static bool IsFirstTimeToday { get => Stored.Bool(FirstKey, true); set => Stored.Set(FirstKey, value); }

    /// <summary>Which spin of the day is next, from 0.</summary>
    public static int NextSpinIndex { get => Stored.Int(IndexKey); set => Stored.Set(IndexKey, value); }

    /// <summary>
    /// Whether the player has paid for a spin in this way and its prize isn't drawn yet. The player may have paid for one spin with coins
    /// and for another one with a video, so each way of paying has its own bit in the stored number.
    /// </summary>
    public static bool IsPaid(CostType costType) => (Stored.Int(PaidKey) & (int)costType) != 0;

    public static void SetPaid(CostType costType, bool isPaid)
    {
        int bits = Stored.Int(PaidKey);
        Stored.Set(PaidKey, isPaid ? bits | (int)costType : bits & ~(int)costType);
    }
}
