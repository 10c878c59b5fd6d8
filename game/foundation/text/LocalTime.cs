namespace Wemble.Foundation;

/// <summary>
/// Times in the player's time zone. Use it wherever a day or weekday matters to the player. Summer time is taken into account.
/// </summary>
public static class LocalTime
{
    static Clock Clock => Run.Current.Clock;

    public static DateTime Now => Clock.Now.DateTime;

    /// <summary>Converts a time to the player's local time.</summary>
    public static DateTime Of(DateTimeOffset time) => WithOffset(time).DateTime;

    /// <summary>Returns the same time with the offset of the player's time zone.</summary>
    public static DateTimeOffset WithOffset(DateTimeOffset time) => TimeZoneInfo.ConvertTime(time, Clock.LocalTimeZone);

    /// <summary>Adds the offset of the player's time zone to a local time.</summary>
    public static DateTimeOffset At(DateTime localTime) => new(localTime, Clock.LocalTimeZone.GetUtcOffset(localTime));
}
