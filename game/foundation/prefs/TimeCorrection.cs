namespace Wemble.Foundation;

/// <summary>
/// Corrects stored times that are too far in the future. The player's clock was wrong when they were stored, for example a year ahead.
/// Without a correction, the player would have to wait until the clock reaches them.
/// </summary>
static class TimeCorrection
{
    /// <summary>SAVE: this key stores the future times of each value by the value's name, earliest first.</summary>
    const string Key = "moments_ahead";
    const int MaxFutureTimes = 50;

    static Dictionary<string, long[]>? FutureTimesByName => Stored.CachedJson<Dictionary<string, long[]>>(Key);

    public static long Correct(string name, long time, long latest) => Correct(name, time, latest, reachedUntil: latest);

    /// <summary>
    /// Corrects a stored time that lies in the future because the clock was ahead. Until the clock reaches it, the latest possible time
    /// counts instead. Then it counts itself: otherwise, a player who has set the clock ahead to take tomorrow's gift could take it again
    /// tomorrow.
    /// </summary>
    /// <param name="name">The name of the stored value.</param>
    /// <param name="time">The stored time, for example in ticks or seconds. The other times must have the same unit.</param>
    /// <param name="latest">The latest time that is possible now. For a time in the past this is the current time.</param>
    /// <param name="reachedUntil">The clock has reached all times up to this one. For daily gifts this is the end of today.</param>
    /// <returns>The time that counts. If it isn't <paramref name="time"/>, the caller must store it.</returns>
    public static long Correct(string name, long time, long latest, long reachedUntil)
    {
        long[] futureTimes = FutureTimesByName?.GetValueOrDefault(name) ?? [];
        bool isAnyReached = futureTimes.Length > 0 && futureTimes[0] <= reachedUntil;
        if (time <= latest && !isAnyReached) return time;

        long lastReached = futureTimes.LastOrDefault(futureTime => futureTime <= reachedUntil);  // 0 if none is reached
        var notReached = futureTimes.Append(time).Where(futureTime => futureTime > reachedUntil);
        StoreFutureTimes(name, [.. notReached.Distinct().Order().Take(MaxFutureTimes)]);
        return Math.Min(Math.Max(time, lastReached), latest);
    }

    /// <summary>Stores the future times of one value, and those of all others again.</summary>
    static void StoreFutureTimes(string name, long[] times)
    {
        var entries = (FutureTimesByName ?? []).Where(entry => entry.Key != name);
        if (times.Length > 0) entries = entries.Append(new(name, times));
        Stored.SetJson(Key, new Dictionary<string, long[]>(entries));
    }
}
