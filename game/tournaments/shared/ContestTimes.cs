namespace Wemble.Tournaments;

/// <summary>Helpers for contest times. The servers send them in seconds since 1970.</summary>
static class ContestTimes
{
    /// <summary>How long scores still count in the race after its end, so that players can finish a level they started before it.</summary>
    public static readonly TimeSpan LateScorePeriod = TimeSpan.FromMinutes(5);

    static readonly TimeSpan week = TimeSpan.FromDays(7);

    /// <summary>Converts a server's time. Numbers outside the range of valid dates are clamped.</summary>
    public static DateTimeOffset FromUnixSeconds(long unixSeconds) =>
        DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(unixSeconds, 0, uint.MaxValue));

    /// <summary>
    /// The longest time that can remain until a contest's end: a week, or the contest's length if it's longer. A saved end that is later
    /// than that is wrong, and gets corrected.
    /// </summary>
    public static TimeSpan MaxTimeToEnd(long start, long end)
    {
        if (start <= 0) return week;
        var length = FromUnixSeconds(end) - FromUnixSeconds(start);
        return length > week ? length : week;
    }
}
