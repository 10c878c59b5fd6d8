using System.Globalization;

namespace Wemble.Foundation;

/// <summary>A local time under a key. SAVE: the form, "12/20/2026 14:05:09".</summary>
/// <param name="Longest">So far ahead it can lie; one that is past lies nowhere ahead.</param>
/// <param name="IsUtc">Not the player's time, but that of Greenwich.</param>
public readonly record struct StoredTime(string Key, TimeSpan Longest = default, bool IsUtc = false)
{
    DateTime Now => IsUtc ? Run.Current.Clock.Utc.UtcDateTime : LocalTime.Now;

    public bool IsThere => Stored.Has(Key);

    /// <summary>As it was stored, whatever the clock says now. The year 1 where there is none, or it can't be read.</summary>
    public DateTime Written => DateTime.TryParse(Stored.Text(Key), CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : DateTime.MinValue;

    /// <summary>Never further ahead than it can lie.</summary>
    public DateTime Value
    {
        get
        {
            var time = Written;
            if (time == DateTime.MinValue) return time;
            var mended = new DateTime(TimeCorrection.Correct(Key, time.Ticks, (Now + Longest).Ticks));
            if (mended != time) Set(mended);
            return mended;
        }
    }

    /// <summary>Below nothing while it is still to come.</summary>
    public TimeSpan Age => Now - Value;

    public void SetNow() => Set(Now);
    public void Reset() => Run.Current.Get<Prefs>().Delete(Key);

    public void Set(DateTime time) => Stored.Set(Key, time.ToString(CultureInfo.InvariantCulture));
}
