using System.Globalization;
using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>Counts and moments of films, each saved as it is written. SAVE: a moment is its file time, as text.</summary>
public static class AdvPrefs
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static int Int(string key, int otherwise = 0) => Prefs.Int(key, otherwise);

    /// <summary>In local time; null where none is stored, or none that can be read.</summary>
    public static DateTimeOffset? Moment(string key) =>
        long.TryParse(Prefs.TextOrNull(key), CultureInfo.InvariantCulture, out long time) && time >= 0 && time < DateTime.MaxValue.AddYears(-2).ToFileTimeUtc()
            ? TimeZoneInfo.ConvertTime(new DateTimeOffset(DateTime.FromFileTimeUtc(time)), Run.Current.Clock.LocalTimeZone)
            : null;

    public static void Set(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }

    public static void Set(string key, DateTimeOffset moment)
    {
        Prefs.Set(key, moment.ToFileTime().ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }
}
