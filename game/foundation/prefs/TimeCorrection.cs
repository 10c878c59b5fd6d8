namespace Wemble.Foundation;

/// <summary>
/// Corrects stored times that are too far in the future. The player's clock was wrong when they were stored, for example a year ahead.
/// Without a correction, the player would have to wait until the clock reaches them.
/// </summary>
static class TimeCorrection
{
    /// <summary>SAVE: this key stores the remembered times of each corrected value by its name, earliest first.</summary>
    const string Key = "moments_ahead";
    const int MaxRememberedTimes = 50;

    /// <summary>
    /// Corrects a stored time that is later than possible, because the player's clock was wrong when it was stored. The wrong time is
    /// remembered, and counts again when the clock reaches it. An example: a player sets the clock to tomorrow, takes tomorrow's gift, and
    /// sets the clock back. Now the gift counts as taken today. Tomorrow it counts as taken tomorrow, so the player can't take it twice.
    /// </summary>
    /// <param name="name">The name of the stored value.</param>
    /// <param name="time">The stored time, for example in ticks or seconds. The other times must have the same unit.</param>
    /// <param name="latest">The latest time that is possible now. For a time in the past this is the current time.</param>
    /// <param name="reachedUntil">
    /// Wrong times up to this one count as reached. Null: up to <paramref name="latest"/>. For daily gifts this is the end of today,
    /// because a gift counts as taken for the whole day.
    /// </param>
    /// <returns>The time that counts. If it isn't <paramref name="time"/>, the caller must store it.</returns>
    public static long Correct(string name, long time, long latest, long? reachedUntil = null)
    {
        long reachedLimit = reachedUntil ?? latest;
        var wrongTimesByName = Stored.CachedJson<Dictionary<string, long[]>>(Key);
        long[] wrongTimes = wrongTimesByName?.GetValueOrDefault(name) ?? [];  // the remembered ones, earliest first
        bool isAnyReached = wrongTimes.Length > 0 && wrongTimes[0] <= reachedLimit;
        if (time <= latest && !isAnyReached) return time;  // nothing to correct

        // The last wrong time that the clock has reached counts again, unless the stored time is later.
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
