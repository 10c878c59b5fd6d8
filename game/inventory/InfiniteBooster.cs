namespace Wemble.Inventory;

/// <summary>
/// A booster that the player can use without limit for some time. Its three values are stored only during that time. SAVE: don't change the
/// key names.
/// </summary>
public sealed class InfiniteBooster(Run run, string name)
{
    // A damaged save may hold a huge number. Adding it to a date would throw.
    const float MaxMinutes = 100 * 365 * 24 * 60;

    readonly Prefs prefs = run.Get<Prefs>();
    readonly StoredTimer timer = new(run, run.Get<Prefs>(), $"{name}_Infinit_StartTime");
    readonly string activeKey = $"{name}_Infinit_Active", durationKey = $"{name}_Infinit_Duration";

    /// <summary>Raised when the booster becomes infinite, and when this ends.</summary>
    public event Action Changed = () => { };

    public bool IsActive => prefs.Int(activeKey) == 1;
    public DateTimeOffset StartTime => TimeZoneInfo.ConvertTime(timer.Start ?? run.Clock.Now, run.Clock.LocalTimeZone);
    public float Minutes => ReadMinutes(prefs, durationKey);
    public bool HasRunOut => IsActive && run.Clock.Now > StartTime.AddMinutes(Minutes);

    internal static float ReadMinutes(ValueStore store, string key) => Math.Clamp(store.Number(key), 0, MaxMinutes);

    /// <summary>Makes the booster infinite for some minutes. If it already is, the minutes are added to that time.</summary>
    public void Add(int minutes)
    {
        if (minutes <= 0) return;
        if (IsActive && !HasRunOut)
        {
            prefs.Set(durationKey, Minutes + minutes);
            prefs.Save();
            return;
        }

        // SAVE: the start is stored in whole seconds.
        var startInWholeSeconds = MetaInventory.Truncate(run.Clock.Now, TimeSpan.TicksPerSecond);
        timer.Begin(startInWholeSeconds);
        prefs.Set(activeKey, 1);
        prefs.Set(durationKey, (float)minutes);
        prefs.Save();
        Changed();
    }

    /// <summary>Takes over the values of a backup.</summary>
    public void Restore(bool isActive, DateTimeOffset start, float minutes)
    {
        Finish();  // deletes the values of this device
        if (!isActive) return;
        timer.Begin(start);
        prefs.Set(activeKey, 1);
        prefs.Set(durationKey, minutes);
        Changed();
    }

    public void Finish()
    {
        prefs.Delete(durationKey);
        timer.End();
        prefs.Delete(activeKey);
        prefs.Save();
        Changed();
    }
}
