namespace Wemble.Level;

static class CalendarSpan
{
    /// <summary>
    /// The number of days between two dates, without the whole months between them: from 1 January to 3 February it is 2. A player who
    /// hasn't won a level for a month therefore waits some days for help again.
    /// </summary>
    public static int DaysBetween(DateTimeOffset a, DateTimeOffset b)
    {
        var (from, to) = a <= b ? (a, b) : (b, a);
        int months = (to.Year - from.Year) * 12 + to.Month - from.Month;
        if (from.AddMonths(months) > to) months--;
        return (to - from.AddMonths(months)).Days;
    }
}
