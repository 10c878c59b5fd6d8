namespace Wemble.Clan;

/// <summary>Lengths of time, in Western digits.</summary>
public static class TimeUtilities
{
    const int Minute = 60, Hour = 3600, Day = 86400;

    /// <summary>A clock on the last day; before it, the nearest whole number of days.</summary>
    public static string Remaining(TimeSpan left) => left.TotalDays > 1
        ? GetLocalizedFormattedTime(((long)left.TotalSeconds + Day / 2) / Day * Day, showZeros: false)
        : GetFormatedTime((int)left.TotalSeconds, forceShowHours: true);

    public static string GetFormatedTime(int seconds, bool forceShowHours) => seconds >= Hour || forceShowHours
        ? TimeUtil.FormatWithAllHours(TimeSpan.FromSeconds(seconds))
        : $"{seconds / Minute:00}:{seconds % Minute:00}";

    public static string GetLocalizedFormattedTime(long seconds, bool showZeros)
    {
        (long Count, string Unit)[] parts =
        [
            (seconds / Day, LocalizationTerms.Utilities.TimeUtilities.Day), (seconds % Day / Hour, LocalizationTerms.Utilities.TimeUtilities.Hour),
            (seconds % Hour / Minute, LocalizationTerms.Utilities.TimeUtilities.Minute), (seconds % Minute, LocalizationTerms.Utilities.TimeUtilities.Second),
        ];
        return string.Join(LocalizationTerms.Utilities.TimeUtilities.TimeSeparator, parts.Where(part => showZeros || part.Count > 0).Select(part => $"{part.Count} {part.Unit}"));
    }
}
