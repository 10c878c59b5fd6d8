namespace Wemble.Foundation;

/// <summary>The clock on the player's wall: days and weekdays go by it, also over a change of summer time.</summary>
public static class LocalTime
{
    static Clock Clock => Run.Current.Clock;

    public static DateTime Now => Clock.Now.DateTime;

    public static DateTime Of(DateTimeOffset moment) => WithOffset(moment).DateTime;

    public static DateTimeOffset WithOffset(DateTimeOffset moment) => TimeZoneInfo.ConvertTime(moment, Clock.LocalTimeZone);

    public static DateTimeOffset At(DateTime time) => new(time, Clock.LocalTimeZone.GetUtcOffset(time));
}
