namespace Wemble.Clan;

/// <summary>Formats lengths of time, with Latin digits.</summary>
public static class TimeUtilities
{
    const int Minute = 60, Hour = 3600, Day = 86400;  // in seconds

    /// <summary>More than a day is rounded to whole days. Less than that is shown as hours, minutes and seconds.</summary>
    public static string FormatTimeLeft(TimeSpan left)
    {
        if (left.TotalDays <= 1) return GetFormatedTime((int)left.TotalSeconds, forceShowHours: true);
        long days = ((long)left.TotalSeconds + Day / 2) / Day;
        return GetLocalizedFormattedTime(days * Day, showZeros: false);
    }

    public static string GetFormatedTime(int seconds, bool forceShowHours) => seconds >= Hour || forceShowHours
        ? TimeUtil.FormatWithAllHours(TimeSpan.FromSeconds(seconds))
        : $"{seconds / Minute:00}:{seconds % Minute:00}";

    public static string GetLocalizedFormattedTime(long seconds, bool showZeros)
    {
        (long Count, string Unit)[] parts =
        [
            (seconds / Day, LocalizationTerms.Utilities.TimeUtilities.Day),
            (seconds % Day / Hour, LocalizationTerms.Utilities.TimeUtilities.Hour),
            (seconds % Hour / Minute, LocalizationTerms.Utilities.TimeUtilities.Minute),
            (seconds % Minute, LocalizationTerms.Utilities.TimeUtilities.Second),
        ];
        var shownParts = parts.Where(part => showZeros || part.Count > 0).Select(part => $"{part.Count} {part.Unit}");
        return string.Join(LocalizationTerms.Utilities.TimeUtilities.TimeSeparator, shownParts);
    }
}
