using Wemble.Host;

namespace Wemble.Events;

/// <summary>How far today's spins have come. SAVE: the key names.</summary>
public static class LuckyWheelPref
{
    const string LastKey = "lucky_wheel_last_time_spinned", FirstKey = "lucky_wheel_first_time_watching_today",
        IndexKey = "lucky_wheel_selected_config_index", PaidKey = "lucky_wheel_paid_spin";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Of the last spin, or of the day's beginning; null before both.</summary>
    public static DateTimeOffset? LastTimeSpinned => Prefs.Time(LastKey);

    public static bool IsFirstTimeToday { get => Prefs.Int(FirstKey, 1) == 1; set => Write(FirstKey, value ? 1 : 0); }
    public static int SelectedConfigIndex { get => Prefs.Int(IndexKey); set => Write(IndexKey, value); }

    /// <summary>A spin of that kind was paid for, and its prize is not drawn yet. Each kind has its bit: one may wait for days, behind the other.</summary>
    public static bool IsPaid(CostType kind) => (Prefs.Int(PaidKey) & (int)kind) != 0;
    public static void SetPaid(CostType kind, bool isPaid) => Write(PaidKey, isPaid ? Prefs.Int(PaidKey) | (int)kind : Prefs.Int(PaidKey) & ~(int)kind);

    public static void Stamp(DateTimeOffset now)
    {
        Prefs.Set(LastKey, now);
        Prefs.Save();
    }

    static void Write(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
