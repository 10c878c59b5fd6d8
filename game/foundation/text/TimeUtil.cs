using System.Globalization;

namespace Wemble.Foundation;

/// <summary>Converts times between the formats of the servers and of the game, and writes remaining times for the player.</summary>
public static class TimeUtil
{
    public static DateTimeOffset UnixTimeStampToDateTime(double seconds) =>
        LocalTime.WithOffset(DateTimeOffset.UnixEpoch.AddSeconds(seconds));
    public static DateTimeOffset JavaTimeStampToDateTime(double milliseconds) =>
        LocalTime.WithOffset(DateTimeOffset.UnixEpoch.AddMilliseconds(milliseconds));
    public static long ToUnixTimestamp(DateTimeOffset time) => GetUnixTimeSpan(time).Ticks / TimeSpan.TicksPerSecond;
    public static TimeSpan GetUnixTimeSpan(DateTimeOffset time) => time - DateTimeOffset.UnixEpoch;

    public static DateTimeOffset StartOfDay(DateTimeOffset date) => new(date.Date, date.Offset);
    public static DateTimeOffset EndOfDay(DateTimeOffset date) => StartOfDay(date).AddDays(1).AddMilliseconds(-1);

    /// <summary>How many days it is from one weekday until the other: 0 for the same weekday, at most 6.</summary>
    public static int DaysBetween(DayOfWeek from, DayOfWeek to) => (to - from + 7) % 7;

    /// <summary>Returns zero for a negative time or null.</summary>
    public static TimeSpan AtLeastZero(TimeSpan? span) => span is { Ticks: > 0 } positive ? positive : TimeSpan.Zero;

    /// <summary>Returns zero if the end has passed or is null.</summary>
    public static TimeSpan TimeLeftUntil(DateTimeOffset? end) => AtLeastZero(end - Run.Current.Clock.Utc);

    /// <summary>Returns "3 days", or "23:59:59" on the last day.</summary>
    public static string GetTimeStringWithDayOrTime(TimeSpan span)
    {
        int days = (int)span.TotalDays;
        return days > 0 ? FormatDays(days) : FormatClock(span, (int)span.TotalHours);
    }

    /// <summary>Returns "2 days", "01:05:09" or "04:30". For a negative time it returns "00:00".</summary>
    public static string FormatShort(TimeSpan span)
    {
        string text;
        if (span.TotalHours >= 1) text = GetTimeStringWithDayOrTime(span);
        else if (span > TimeSpan.Zero) text = $"{span.Minutes:00}:{span.Seconds:00}";
        else text = "00:00";
        return PersianUtil.ToLocalizeNumbers(text);
    }

    /// <summary>
    /// Returns "3 days", or "23:59:59" if at most 24 hours are left. From 13 hours on, a begun day counts as a whole one. Exactly 24 hours
    /// give "00:00:00". The digits are always Western.
    /// </summary>
    public static string ConvertTimeSpanToTimeInGame(TimeSpan span)
    {
        if (span.TotalHours <= 24) return ConvertToTextFormat(span);
        return FormatDays(span.Days + (span.Hours > 12 ? 1 : 0));
    }

    /// <summary>Returns "23:59:59" in Western digits. Whole days are left out.</summary>
    public static string ConvertToTextFormat(TimeSpan span) =>
        string.Create(CultureInfo.InvariantCulture, $"{span.Hours:D2}:{span.Minutes:D2}:{span.Seconds:D2}");

    /// <summary>Returns "49:00:00" in Western digits. Days are counted as hours.</summary>
    public static string FormatWithAllHours(TimeSpan span) => $"{(int)span.TotalHours:00}:{span.Minutes:00}:{span.Seconds:00}";

    /// <summary>Returns "2 days", or "23:59:59" on the last day. One day is added: 1 day and 5 hours are 2 days.</summary>
    public static string PresentTimeWithDayOrTime(TimeSpan span) =>
        span.Days > 0 ? FormatDays(span.Days + 1) : FormatClock(span, span.Hours);

    static string FormatDays(int count)
    {
        string unit = count >= 2 ? LocalizationTerms.General.Utils.Time.Days : LocalizationTerms.General.Utils.Time.TimerDay;
        return $"{count} {unit}";
    }

    /// <summary>Returns "23:59:59" in the digits of the language.</summary>
    static string FormatClock(TimeSpan span, int hours) => PersianUtil.ToLocalizeNumbers(
        $"{NumberToClockFormat(hours)}:{NumberToClockFormat(span.Minutes)}:{NumberToClockFormat(span.Seconds)}");

    /// <summary>Adds a leading zero to numbers with one digit.</summary>
    public static string NumberToClockFormat(int number) => number is >= 0 and <= 9 ? $"0{number}" : $"{number}";
}
