using System.Globalization;

namespace Wemble.Foundation;

/// <summary>A stored local time. SAVE: it is written as "12/20/2026 14:05:09".</summary>
/// <param name="MaxWait">How far in the future the time can be. Zero for a time in the past.</param>
/// <param name="IsUtc">The time is stored in UTC instead of the player's local time.</param>
public readonly record struct StoredTime(string Key, TimeSpan MaxWait = default, bool IsUtc = false)
{
    DateTime Now => IsUtc ? Run.Current.Clock.Utc.UtcDateTime : LocalTime.Now;

    public bool IsSet => Stored.Has(Key);

    /// <summary>The time exactly as it was stored. The year 1 if nothing readable is stored.</summary>
    public DateTime Uncorrected =>
        DateTime.TryParse(Stored.Text(Key), CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : DateTime.MinValue;

    /// <summary>
    /// The stored time. If it is too far in the future because the clock was wrong when it was stored, it is corrected to the latest
    /// possible time. The year 1 if nothing readable is stored.
    /// </summary>
    public DateTime Value
    {
        get
        {
            var time = Uncorrected;
            if (time == DateTime.MinValue) return time;
            var corrected = new DateTime(TimeCorrection.Correct(Key, time.Ticks, (Now + MaxWait).Ticks));
            if (corrected != time) Set(corrected);
            return corrected;
        }
    }

    /// <summary>How long ago the time was. Negative if it is in the future.</summary>
    public TimeSpan Age => Now - Value;

    public void SetNow() => Set(Now);
    public void Reset() => Run.Current.Get<Prefs>().Delete(Key);  // saved together with the next change

    public void Set(DateTime time) => Stored.Set(Key, time.ToString(CultureInfo.InvariantCulture));
}
