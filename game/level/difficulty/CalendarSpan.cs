namespace Wemble.Level;

static class CalendarSpan
{
    /// <summary>
    /// The days that are left when whole years and months are taken off, as a calendar counts. Whoever is stuck for a month
    /// starts anew with their patience.
    /// </summary>
    public static int DaysBetween(DateTimeOffset a, DateTimeOffset b)
    {
        var (from, to) = a <= b ? (a, b) : (b, a);
        int months = (to.Year - from.Year) * 12 + to.Month - from.Month;
        if (from.AddMonths(months) > to) months--;
        return (to - from.AddMonths(months)).Days;
    }
}
