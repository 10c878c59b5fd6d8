namespace Wemble.Tests.Events;

static class EventDays
{
    /// <summary>Moves the clock forward to this hour of the next such weekday. That is today if the hour hasn't passed yet.</summary>
    public static void GoTo(DayOfWeek day, double hour)
    {
        var clock = Run.Current.Clock;
        var ahead = TimeSpan.FromDays((day - clock.Now.DayOfWeek + 7) % 7) + TimeSpan.FromHours(hour) - clock.Now.TimeOfDay;
        clock.Shift(ahead < TimeSpan.Zero ? ahead + TimeSpan.FromDays(7) : ahead);
    }
}
