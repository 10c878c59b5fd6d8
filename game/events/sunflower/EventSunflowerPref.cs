using Wemble.Host;

namespace Wemble.Events;

/// <summary>Whether the sunflower grows, and until when. SAVE: the key names.</summary>
public static class EventSunflowerPref
{
    const string ActiveKey = "event_sunflower_active", FinishedKey = "event_sunflower_finished_time";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsSunflowerActive => Prefs.Encrypted.Int(ActiveKey) == 1;

    /// <summary>Now, while none is planned.</summary>
    public static DateTimeOffset FinishedTime => Prefs.Encrypted.Time(FinishedKey) ?? Run.Current.Clock.Utc;
}
