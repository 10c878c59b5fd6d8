namespace Wemble.Tests.Events;

static class EventDays
{
    /// <summary>The calendar jumps on to that hour of the next such weekday; today counts if the hour is still to come.</summary>
    public static void GoTo(DayOfWeek day, double hour)
    {
        var clock = Run.Current.Clock;
        var ahead = TimeSpan.FromDays((day - clock.Now.DayOfWeek + 7) % 7) + TimeSpan.FromHours(hour) - clock.Now.TimeOfDay;
        clock.Shift(ahead < TimeSpan.Zero ? ahead + TimeSpan.FromDays(7) : ahead);
    }
}
