namespace Wemble.Foundation;

/// <summary>
/// Corrects stored times that are too far in the future. The player's clock was wrong when they were stored, for example a year ahead.
/// Without a correction, the player would have to wait until the clock reaches them. The wrong times are remembered. When the clock reaches
/// one of them, it counts again. So a player who moves the clock back and forth gets no gift twice. An example: the clock says 2027 by
/// mistake, and the player takes the daily gift. When the clock is right again, the gift counts as taken today. If the clock says 2027 once
/// more, the gift of that day in 2027 still counts as taken.
/// </summary>
static class TimeCorrection
{
    /// <summary>SAVE: this key stores the remembered times of each corrected value by its name, earliest first.</summary>
    const string Key = "moments_ahead";
    const int MaxRememberedTimes = 50;

    /// <summary>
    /// Corrects a stored time that is later than possible, because the player's clock was wrong when it was stored. The wrong time is
    /// remembered and is used again when the clock reaches it. Otherwise, players could change the clock to get a gift twice. An example:
    /// a gift was taken in 2027 by a wrong clock, and now it is 2026. The result is the current time, and the time in 2027 is remembered.
    /// </summary>
    /// <param name="name">The name of the stored value.</param>
    /// <param name="time">The stored time, for example in ticks or seconds. The other times must have the same unit.</param>
    /// <param name="latest">The latest time that is possible now. For a time in the past this is the current time.</param>
    /// <param name="reachedUntil">
    /// Wrong times up to this one count as reached. Null: up to <paramref name="latest"/>. For gifts that are given once a day, this is the
    /// end of today.
    /// </param>
    /// <returns>The time that counts. If it isn't <paramref name="time"/>, the caller must store it.</returns>
    public static long Correct(string name, long time, long latest, long? reachedUntil = null)
    {
        long reachedLimit = reachedUntil ?? latest;
        var wrongTimesByName = Stored.CachedJson<Dictionary<string, long[]>>(Key);
        long[] wrongTimes = wrongTimesByName?.GetValueOrDefault(name) ?? [];  // the remembered ones, earliest first
        bool isAnyReached = wrongTimes.Length > 0 && wrongTimes[0] <= reachedLimit;
        if (time <= latest && !isAnyReached) return time;  // nothing to correct

        // A wrong time that the clock has reached counts again, unless the stored time is later. For example, a gift was taken in 2027 by a
        // wrong clock, and later in 2026 by the right one. When the clock reaches 2027, the gift counts as taken in 2027.
        long lastReached = wrongTimes.LastOrDefault(wrongTime => wrongTime <= reachedLimit);  // 0 if none is reached
        long laterTime = Math.Max(time, lastReached);
        long corrected = Math.Min(laterTime, latest);  // never later than possible

        // Go on remembering the times that the clock hasn't reached yet.
        var notReached = wrongTimes.Append(time).Where(wrongTime => wrongTime > reachedLimit);
        Remember(wrongTimesByName ?? [], name, [.. notReached.Distinct().Order().Take(MaxRememberedTimes)]);
        return corrected;
    }

    /// <summary>
    /// Stores the remembered times of one value. The given dictionary is shared, so a new one is written instead of changing it.
    /// </summary>
    static void Remember(Dictionary<string, long[]> timesByName, string name, long[] times)
    {
        var entries = timesByName.Where(entry => entry.Key != name);
        if (times.Length > 0) entries = entries.Append(new(name, times));
        Stored.SetJson(Key, new Dictionary<string, long[]>(entries));
    }
}
