using Wemble.Host;

namespace Wemble.Events;

/// <summary>Whether the sunflower grows, how high it is, and until when. SAVE: the key names.</summary>
public static class EventSunflowerPref
{
    const string ActiveKey = "event_sunflower_active", PassedKey = "event_sunflower_level_pas", FinishedKey = "event_sunflower_finished_time";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsSunflowerActive { get => Prefs.Encrypted.Int(ActiveKey) == 1; set => Write(ActiveKey, value ? 1 : 0); }
    public static int PassedLevels { get => Prefs.Encrypted.Int(PassedKey); set => Write(PassedKey, Math.Min(value, EventSunflowerLogic.FullHeight)); }

    /// <summary>Now, while none is planned.</summary>
    public static DateTimeOffset FinishedTime => Prefs.Encrypted.Time(FinishedKey) ?? Run.Current.Clock.Utc;

    static void Write(string key, int value)
    {
        Prefs.Encrypted.Set(key, value);
        Prefs.Save();
    }
}
