using Wemble.Host;

namespace Wemble.Events;

/// <summary>Events go by the clock on the player's wall, also over a change of summer time.</summary>
static class LocalTime
{
    static Clock Clock => Run.Current.Clock;

    public static DateTime Now => Clock.Now.DateTime;

    public static DateTime Of(DateTimeOffset moment) => TimeZoneInfo.ConvertTime(moment, Clock.LocalTimeZone).DateTime;

    public static DateTimeOffset At(DateTime time) => new(time, Clock.LocalTimeZone.GetUtcOffset(time));
}
