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
    /// Corrects a stored time that is in the future because the clock was wrong. The future time is remembered, and counts again when the
    /// clock reaches it. So a player who sets the clock ahead to take tomorrow's gift today doesn't get it again tomorrow.
    /// </summary>
    /// <param name="name">The name of the stored value.</param>
    /// <param name="time">The stored time, for example in ticks or seconds. The other times must have the same unit.</param>
    /// <param name="latest">The latest time that can be right. For the last daily gift, this is now.</param>
    /// <param name="reachedUntil">
    /// Remembered times up to this one count as reached. For the last daily gift, this is the end of today, because only the day matters.
    /// </param>
    /// <returns>The time that counts. If it isn't <paramref name="time"/>, the caller must store it.</returns>
    public static long Correct(string name, long time, long latest, long reachedUntil)
    {
        if (time > latest)
        {
            RememberUnlessReached(name, time, reachedUntil);
            return latest;
        }
        long reachedTime = TakeReachedTime(name, reachedUntil) ?? time;
        return Math.Clamp(reachedTime, min: time, max: latest);
    }

    /// <summary>Stores a future time, unless it counts as reached already.</summary>
    static void RememberUnlessReached(string name, long time, long reachedUntil) =>
        StoreFutureTimes(name, FutureTimesOf(name).Append(time), reachedUntil);

    static long[] FutureTimesOf(string name) => FutureTimesByName?.GetValueOrDefault(name) ?? [];

    /// <summary>Removes the future times that the clock has reached by now.</summary>
    /// <returns>The latest of them, or null if there are none.</returns>
    static long? TakeReachedTime(string name, long reachedUntil)
    {
        long[] futureTimes = FutureTimesOf(name);
        bool isAnyReached = futureTimes.Length > 0 && futureTimes[0] <= reachedUntil;
        if (!isAnyReached) return null;
        StoreFutureTimes(name, futureTimes, reachedUntil);
        return futureTimes.Last(time => time <= reachedUntil);
    }

    /// <summary>Stores the times that the clock hasn't reached yet. Those of other values stay as they are.</summary>
    static void StoreFutureTimes(string name, IEnumerable<long> times, long reachedUntil)
    {
        long[] notReached = [.. times.Where(time => time > reachedUntil).Distinct().Order().Take(MaxFutureTimes)];
        var entries = (FutureTimesByName ?? []).Where(entry => entry.Key != name);
        if (notReached.Length > 0) entries = entries.Append(new(name, notReached));
        Stored.SetJson(Key, new Dictionary<string, long[]>(entries));
    }
}
