using System.Globalization;

namespace Wemble.Clan;

public static class DateTimeStringToUTCConverter
{
    /// <summary>
    /// Converts a date that the server has sent as text. If the text has no offset, it is read as a date in the player's time zone.
    /// </summary>
    public static DateTime ConvertDateTimeToUTC(string time)
    {
        var date = DateTime.Parse(time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal);
        return date.Kind == DateTimeKind.Utc ? date : TimeZoneInfo.ConvertTimeToUtc(date, Run.Current.Clock.LocalTimeZone);
    }
}
