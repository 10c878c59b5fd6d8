namespace Wemble.Events;

/// <summary>How far today's spins have come. SAVE: the key names.</summary>
public static class LuckyWheelPref
{
    const string LastKey = "lucky_wheel_last_time_spinned", FirstKey = "lucky_wheel_first_time_watching_today",
        IndexKey = "lucky_wheel_selected_config_index", SlotKey = "lucky_wheel_won_slot", PaidKey = "lucky_wheel_paid_spin";

    /// <summary>Of the last spin, or of the day's beginning; null before both.</summary>
    public static DateTimeOffset? LastTimeSpinned => Stored.PastLocalTime(LastKey);

    public static bool IsFirstTimeToday { get => Stored.Bool(FirstKey, true); set => Stored.Set(FirstKey, value); }
    public static int SelectedConfigIndex { get => Stored.Int(IndexKey); set => Stored.Set(IndexKey, value); }

    /// <summary>Where the last spin stopped; -1: nobody knows.</summary>
    public static int WonSlot { get => Stored.Int(SlotKey, -1); set => Stored.Set(SlotKey, value); }

    /// <summary>A spin of that kind was paid for, and its prize is not drawn yet. Each kind has its bit: one may wait for days, behind the other.</summary>
    public static bool IsPaid(CostType kind) => (Stored.Int(PaidKey) & (int)kind) != 0;
    public static void SetPaid(CostType kind, bool isPaid) => Stored.Set(PaidKey, isPaid ? Stored.Int(PaidKey) | (int)kind : Stored.Int(PaidKey) & ~(int)kind);

    public static void Stamp(DateTimeOffset now) => Stored.Set(LastKey, now);
}
