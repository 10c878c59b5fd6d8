using System.Globalization;

namespace Wemble.Foundation;

/// <summary>A local time under a key. SAVE: the form, "12/20/2026 14:05:09".</summary>
public readonly record struct StoredTime(string Key)
{
    public bool IsThere => Stored.Has(Key);

    /// <summary>The year 1 where there is none, or it can't be read.</summary>
    public DateTime Value => DateTime.TryParse(Stored.Text(Key), CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : DateTime.MinValue;

    /// <summary>Below nothing when the clock was set back.</summary>
    public TimeSpan Age => LocalTime.Now - Value;

    public void SetNow() => Set(LocalTime.Now);
    public void Reset() => Run.Current.Get<Prefs>().Delete(Key);

    public void Set(DateTime time) => Stored.Set(Key, time.ToString(CultureInfo.InvariantCulture));
}
