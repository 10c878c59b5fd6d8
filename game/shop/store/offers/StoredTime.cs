using System.Globalization;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Shop;

/// <summary>A local time under a key, as the offers keep theirs. SAVE: the form, "12/20/2026 14:05:09".</summary>
public readonly record struct StoredTime(string Key)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static DateTime Now => LocalTime.Now;

    public bool IsThere => Prefs.Has(Key);

    /// <summary>The year 1 where there is none, or it can't be read.</summary>
    public DateTime Value => DateTime.TryParse(Prefs.Text(Key), CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : DateTime.MinValue;

    /// <summary>Below nothing when the clock was set back.</summary>
    public TimeSpan Age => Now - Value;

    public void SetNow() => Set(Now);
    public void Reset() => Prefs.Delete(Key);

    public void Set(DateTime time) => Stored.Set(Key, time.ToString(CultureInfo.InvariantCulture));
}
