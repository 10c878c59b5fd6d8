namespace Wemble.Events;

/// <summary>Whether the sunflower grows, how high it is, and until when. SAVE: the key names.</summary>
public static class EventSunflowerPref
{
    public const string LastTimeShownKey = "event_sunflower_last_time_shown";
    const string ActiveKey = "event_sunflower_active", PassedKey = "event_sunflower_level_pas",
        ActiveTimeKey = "event_sunflower_active_time", FinishedKey = "event_sunflower_finished_time";
    const int MostPasses = 20;

    public static StoredPeriod Period => new("event_sunflower", Prefs.Encrypted, () => [ActiveKey, PassedKey, ActiveTimeKey, FinishedKey]);

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsSunflowerActive { get => Prefs.Encrypted.Int(ActiveKey) == 1; set => Write(ActiveKey, value ? 1 : 0); }
    public static int PassedLevels { get => Prefs.Encrypted.Int(PassedKey); set => Write(PassedKey, Math.Clamp(value, 0, MostPasses)); }

    /// <summary>The planned end of the latest one, also where the server plans shorter ones by now; null before the first.</summary>
    public static DateTimeOffset? FinishedTime =>
        Stored.EndTime(FinishedKey, new(Math.Max(Period.Length.Ticks, EventSunflowerModel.GetDuration().Ticks)), Prefs.Encrypted);

    public static void Begin(DateTimeOffset start, DateTimeOffset end)
    {
        Prefs.Encrypted.Set(ActiveTimeKey, start);
        Prefs.Encrypted.Set(FinishedKey, end);
        (IsSunflowerActive, PassedLevels) = (true, 0);
        Period.Begin(start, end);
    }

    /// <summary>Its planned end stays stored: the next one's rest counts from there.</summary>
    public static void Finish()
    {
        var planned = FinishedTime;
        Period.End();
        if (planned is { } end) Prefs.Encrypted.Set(FinishedKey, end);
        (IsSunflowerActive, PassedLevels) = (false, 0);
    }

    public static void DeleteAllData() => Period.Forget();

    static void Write(string key, int value)
    {
        Prefs.Encrypted.Set(key, value);
        Prefs.Save();
    }
}
