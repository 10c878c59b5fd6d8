using System.Globalization;

namespace Wemble.Foundation;

/// <summary>Moments as the servers count them, and remaining times as players read them.</summary>
public static class TimeUtil
{
    public static DateTimeOffset UnixTimeStampToDateTime(double seconds) => LocalTime.WithOffset(DateTimeOffset.UnixEpoch.AddSeconds(seconds));
    public static DateTimeOffset JavaTimeStampToDateTime(double milliseconds) => LocalTime.WithOffset(DateTimeOffset.UnixEpoch.AddMilliseconds(milliseconds));
    public static long ToUnixTimestamp(DateTimeOffset moment) => GetUnixTimeSpan(moment).Ticks / TimeSpan.TicksPerSecond;
    public static TimeSpan GetUnixTimeSpan(DateTimeOffset moment) => moment - DateTimeOffset.UnixEpoch;

    public static DateTimeOffset StartOfDay(DateTimeOffset date) => new(date.Date, date.Offset);
    public static DateTimeOffset EndOfDay(DateTimeOffset date) => StartOfDay(date).AddDays(1).AddMilliseconds(-1);

    /// <summary>From 0, on the same weekday, to 6.</summary>
    public static int DaysBetween(DayOfWeek from, DayOfWeek to) => (to - from + 7) % 7;

    /// <summary>What has run out stays at nothing.</summary>
    public static TimeSpan AtLeastZero(TimeSpan? span) => span is { Ticks: > 0 } left ? left : TimeSpan.Zero;

    public static TimeSpan TimeLeftUntil(DateTimeOffset? end) => AtLeastZero(end - Run.Current.Clock.Utc);

    /// <summary>"3 days", or "23:59:59" on the last day.</summary>
    public static string GetTimeStringWithDayOrTime(TimeSpan span)
    {
        int days = (int)span.TotalDays;
        return days > 0 ? Days(days) : Clock(span, (int)span.TotalHours);
    }

    /// <summary>04:30, 01:05:09 or 2 days; never below nothing.</summary>
    public static string FormatShort(TimeSpan span) => PersianUtil.EnglishToArabicNumber(
        span.TotalHours >= 1 ? GetTimeStringWithDayOrTime(span) : span > TimeSpan.Zero ? $"{span.Minutes:00}:{span.Seconds:00}" : "00:00");

    /// <summary>Rounded to days, from noon on to the next; under a day a clock with Western digits. A whole day shows 00:00:00.</summary>
    public static string ConvertTimeSpanToTimeInGame(TimeSpan span)
    {
        if (span.TotalHours <= 24) return ConvertToTextFormat(span);
        return Days(span.Days + (span.Hours > 12 ? 1 : 0));
    }

    /// <summary>Hours, minutes and seconds in Western digits; days are left out.</summary>
    public static string ConvertToTextFormat(TimeSpan span) =>
        string.Create(CultureInfo.InvariantCulture, $"{span.Hours:D2}:{span.Minutes:D2}:{span.Seconds:D2}");

    /// <summary>"49:00:00": days count as hours. Western digits.</summary>
    public static string FormatWithAllHours(TimeSpan left) => $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";

    /// <summary>Counts the day that has begun: 1 day and 5 hours are 2 days.</summary>
    public static string PresentTimeWithDayOrTime(TimeSpan span) => span.Days > 0 ? Days(span.Days + 1) : Clock(span, span.Hours);

    static string Days(int count) => $"{count} {(count >= 2 ? LocalizationTerms.General.Utils.Time.Days : LocalizationTerms.General.Utils.Time.TimerDay)}";

    static string Clock(TimeSpan span, int hours) => PersianUtil.EnglishToArabicNumber(
        $"{NumberToClockFormat(hours)}:{NumberToClockFormat(span.Minutes)}:{NumberToClockFormat(span.Seconds)}");

    public static string NumberToClockFormat(int number) => number is >= 0 and <= 9 ? $"0{number}" : $"{number}";
}
