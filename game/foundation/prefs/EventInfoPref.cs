namespace Wemble.Foundation;

/// <summary>
/// A name that says which of three events are running now: sunflower, hot streak and piggy bank. Only stored: no report contains it. SAVE:
/// don't change the key or the names.
/// </summary>
public static class EventInfoPref
{
    const string Key = "Event_Name_For_Analytics";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Null if none of the three events is running.</summary>
    public static string? EventNameForAnalytics { get => Stored.Text(Key); set => Stored.Set(Key, value); }

    public static void DeleteEvent() => Prefs.Delete(Key);

    /// <summary>Stores the name for the events that are running now.</summary>
    public static void UpdateEvent(bool isSunflower, bool isHotStreak, bool isPiggyBank)
    {
        string? name = (isSunflower, isHotStreak, isPiggyBank) switch
        {
            (true, true, true) => "HotSunPiggy",
            (true, _, true) => "SunPiggy",
            (_, true, true) => "HotPiggy",
            (true, true, _) => "HotSun",
            (true, _, _) => "Sunflower",
            (_, true, _) => "HotStreak",
            (_, _, true) => "PiggyBank",
            _ => null,
        };
        if (name == null) DeleteEvent();
        else EventNameForAnalytics = name;
    }
}
