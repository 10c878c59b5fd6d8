using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Events;

/// <summary>How an event's icon or card says the time that is left.</summary>
public static class EventTimer
{
    /// <summary>The day that has begun counts: 30 hours are 2 days. The last day is a clock, which stays at 00:00:00.</summary>
    public static string Text(DateTimeOffset end) => TimeUtil.PresentTimeWithDayOrTime(Until(end));

    /// <summary>Never below nothing.</summary>
    public static TimeSpan Until(DateTimeOffset end) => end - Run.Current.Clock.Utc is { Ticks: > 0 } left ? left : TimeSpan.Zero;
}
