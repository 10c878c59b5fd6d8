namespace Wemble.LocalServices;

/// <summary>Days and weeks of the server's own zone, counted from Saturday 1970-01-03. Nothing ticks: what is due is worked out when someone asks.</summary>
sealed class Calendar(World world)
{
    static readonly DateOnly first = new(1970, 1, 3);

    TimeZoneInfo Zone => world.Clock.LocalTimeZone;

    public int Day(DateTimeOffset moment) => DateOnly.FromDateTime(TimeZoneInfo.ConvertTime(moment, Zone).DateTime).DayNumber - first.DayNumber;
    public int Week(DateTimeOffset moment) => Day(moment) / 7;

    public static int Day(DateOnly date) => date.DayNumber - first.DayNumber;
    public static DateOnly Date(int day) => first.AddDays(day);

    /// <summary>When that day begins.</summary>
    public DateTimeOffset Midnight(int day)
    {
        var local = Date(day).ToDateTime(TimeOnly.MinValue);
        // Where summer time changes at midnight, that moment is missing or comes twice.
        return new(local, Zone.IsAmbiguousTime(local) ? Zone.GetAmbiguousTimeOffsets(local).Max() : Zone.GetUtcOffset(local));
    }

    /// <summary>Of an event that comes every week for whole days: the occurrence that runs, or else the next. Its id is its week.</summary>
    public Occurrence Weekly(DateTimeOffset moment, DayOfWeek firstDay, int days) => Every(moment, period: 7, ((int)firstDay + 1) % 7, days);

    /// <summary>The same for any period of days, beginning <paramref name="offset"/> days into it.</summary>
    public Occurrence Every(DateTimeOffset moment, int period, int offset, int days)
    {
        int number = (Day(moment) - offset - days) / period + 1;
        return new(number, Midnight(number * period + offset), Midnight(number * period + offset + days));
    }
}
