using System.Globalization;

namespace Wemble.Clan;

public static class DateTimeStringToUTCConverter
{
    /// <summary>For who needs a server's text as a moment; the chat shows it as it came. Without an offset it is the player's own time.</summary>
    public static DateTime ConvertDateTimeToUTC(string time) =>
        DateTime.Parse(time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal) is var read && read.Kind == DateTimeKind.Utc
            ? read : TimeZoneInfo.ConvertTimeToUtc(read, Run.Current.Clock.LocalTimeZone);
}
