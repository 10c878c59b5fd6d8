namespace Wemble.LocalServices;

/// <summary>
/// Calculates when repeating events take place. Days and weeks are those of the server's time zone, and are numbered from Saturday
/// 1970-01-03. Nothing is stored: the dates are calculated whenever somebody asks.
/// </summary>
sealed class Calendar(World world)
{
    static readonly DateOnly dayZero = new(1970, 1, 3);

    TimeZoneInfo Zone => world.Clock.LocalTimeZone;

    public int Day(DateTimeOffset moment) =>
        DateOnly.FromDateTime(TimeZoneInfo.ConvertTime(moment, Zone).DateTime).DayNumber - dayZero.DayNumber;
    public int Week(DateTimeOffset moment) => Day(moment) / 7;

    public static int Day(DateOnly date) => date.DayNumber - dayZero.DayNumber;
    public static DateOnly Date(int day) => dayZero.AddDays(day);

    /// <summary>The moment at which a day begins.</summary>
    public DateTimeOffset Midnight(int day)
    {
        var local = Date(day).ToDateTime(TimeOnly.MinValue);
        // If clocks go back from 1:00 to 0:00, there are two midnights that night. The first one has the larger offset.
        var utcOffset = Zone.IsAmbiguousTime(local) ? Zone.GetAmbiguousTimeOffsets(local).Max() : Zone.GetUtcOffset(local);
        return new(local, utcOffset);
    }

    /// <summary>
    /// Returns the running period of an event that takes place every week, or else the next one. The number of the week is its id.
    /// </summary>
    /// <param name="days">How many days the event lasts.</param>
    public EventPeriod Weekly(DateTimeOffset moment, DayOfWeek firstDay, int days)
    {
        int daysAfterSaturday = ((int)firstDay + 1) % 7;
        return Every(moment, cycleDays: 7, offset: daysAfterSaturday, days);
    }

    /// <summary>Like <see cref="Weekly"/>, for an event that takes place every <paramref name="cycleDays"/> days.</summary>
    /// <param name="offset">On which day of these the event begins, from 0.</param>
    public EventPeriod Every(DateTimeOffset moment, int cycleDays, int offset, int days)
    {
        int lastEndedCycle = (Day(moment) - offset - days) / cycleDays;
        int cycle = lastEndedCycle + 1;
        int firstDay = cycle * cycleDays + offset;
        return new(cycle, Midnight(firstDay), Midnight(firstDay + days));
    }
}
