namespace Wemble.Inventory;

/// <summary>A booster that costs nothing for a while. Its three values exist only while it runs. SAVE: the key names.</summary>
public sealed class InfiniteBooster(Run run, string name)
{
    // The end of a longer time, as a damaged save may have it, could lie beyond the calendar.
    const float MostMinutes = 100 * 365 * 24 * 60;

    readonly Prefs prefs = run.Get<Prefs>();
    readonly StoredSpan span = new(run, run.Get<Prefs>(), $"{name}_Infinit_StartTime");
    readonly string activeKey = $"{name}_Infinit_Active", durationKey = $"{name}_Infinit_Duration";

    /// <summary>It began or ended.</summary>
    public event Action Changed = () => { };

    public bool IsActive => prefs.Int(activeKey) == 1;
    public DateTimeOffset StartTime => TimeZoneInfo.ConvertTime(span.Start ?? run.Clock.Now, run.Clock.LocalTimeZone);
    public float Minutes => Length(prefs, durationKey);
    public bool HasRunOut => IsActive && run.Clock.Now > StartTime.AddMinutes(Minutes);

    internal static float Length(ValueStore store, string key) => Math.Clamp(store.Number(key), 0, MostMinutes);

    public void Add(int minutes)
    {
        if (minutes <= 0) return;
        if (IsActive && !HasRunOut)
        {
            prefs.Set(durationKey, Minutes + minutes);
            prefs.Save();
            return;
        }
        span.Begin(MetaInventory.Truncate(run.Clock.Now, TimeSpan.TicksPerSecond));
        prefs.Set(activeKey, 1);
        prefs.Set(durationKey, (float)minutes);
        prefs.Save();
        Changed();
    }

    /// <summary>As a backup has it.</summary>
    public void Restore(bool isActive, DateTimeOffset start, float minutes)
    {
        Finish();
        if (!isActive) return;
        span.Begin(start);
        prefs.Set(activeKey, 1);
        prefs.Set(durationKey, minutes);
        Changed();
    }

    public void Finish()
    {
        prefs.Delete(durationKey);
        span.End();
        prefs.Delete(activeKey);
        prefs.Save();
        Changed();
    }
}
