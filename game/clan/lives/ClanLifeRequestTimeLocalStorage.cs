using System.Globalization;

namespace Wemble.Clan;

/// <summary>When the player may ask for lives again, whatever his team.</summary>
public static class ClanLifeRequestTimeLocalStorage
{
    // SAVE: despite its name the key holds the end, in UTC.
    const string Key = "Clan_Start_Time_Of_Life_Request_Timer", Form = "G";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static DateTimeOffset EndTime
    {
        get => DateTimeOffset.TryParseExact(Prefs.Text(Key), Form, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var end) ? end : default;
        set => Stored.Set(Key, value.UtcDateTime.ToString(Form, CultureInfo.InvariantCulture));
    }

    public static void StartWait(float hours) => EndTime = Run.Current.Clock.Utc.AddHours(hours);
}
