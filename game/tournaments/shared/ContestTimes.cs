namespace Wemble.Tournaments;

/// <summary>A contest's times as its server tells them, in seconds since 1970.</summary>
static class ContestTimes
{
    /// <summary>A level that was begun before the end may be won after it: for so long the server still takes its score.</summary>
    public static readonly TimeSpan LastScores = TimeSpan.FromMinutes(5);

    static readonly TimeSpan week = TimeSpan.FromDays(7);

    /// <summary>A server's number may lie outside all dates.</summary>
    public static DateTimeOffset Moment(long unixSeconds) => DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(unixSeconds, 0, uint.MaxValue));

    /// <summary>So far ahead the end can lie. Our own contests take a week at most; another server's may take a month.</summary>
    public static TimeSpan Longest(long start, long end) => start > 0 && Moment(end) - Moment(start) is var length && length > week ? length : week;
}
