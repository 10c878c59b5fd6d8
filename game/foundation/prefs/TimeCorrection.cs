namespace Wemble.Foundation;

/// <summary>
/// Corrects stored times that are too far in the future. The player's clock was wrong when they were stored, for example a year ahead.
/// Without a correction, the player would have to wait until the clock reaches them.
/// </summary>
static class TimeCorrection
{
    /// <summary>SAVE: this key stores the remembered times of each value by the value's name, earliest first.</summary>
    const string Key = "moments_ahead";
    const int MaxRememberedTimes = 50;

    static Dictionary<string, long[]>? RememberedTimesByName => Stored.CachedJson<Dictionary<string, long[]>>(Key);

    public static long Correct(string name, long time, long latest) => Correct(name, time, latest, periodEnd: latest);

    /// <summary>
    /// Corrects a stored time that is in the future because the player's clock was wrong. Example: the clock showed 8 May when the player
    /// took a daily gift, but today is 5 May. The gift now counts as taken today, so that the player gets the next one tomorrow. On 8 May,
    /// it counts as taken on that day, so that the player doesn't get the gift of 8 May twice.
    /// </summary>
    /// <param name="name">The name of the stored value.</param>
    /// <param name="time">The stored time, for example in ticks or seconds. The other times must have the same unit.</param>
    /// <param name="latest">The latest time that can be right. In the example, this is now.</param>
    /// <param name="periodEnd">Only times after this one are remembered for later. In the example, this is the end of today.</param>
    /// <returns>The time that counts. If it isn't <paramref name="time"/>, the caller must store it.</returns>
    public static long Correct(string name, long time, long latest, long periodEnd)
    {
        if (time > latest)
        {
            RememberIfAfter(periodEnd, name, time);
            return latest;
        }
        long? rememberedTime = TakeRememberedTime(name, periodEnd);
        if (rememberedTime == null || rememberedTime < time) return time;
        return Math.Min(rememberedTime.Value, latest);  // if it is later today, it counts as now
    }

    static void RememberIfAfter(long periodEnd, string name, long time) =>
        StoreTimesAfter(periodEnd, name, RememberedTimesOf(name).Append(time));

    static long[] RememberedTimesOf(string name) => RememberedTimesByName?.GetValueOrDefault(name) ?? [];

    /// <summary>Returns the latest remembered time up to the end of the period, and forgets it and all earlier ones.</summary>
    /// <returns>Null if there is none.</returns>
    static long? TakeRememberedTime(string name, long periodEnd)
    {
        long[] times = RememberedTimesOf(name);
        bool isAnyReached = times.Length > 0 && times[0] <= periodEnd;
        if (!isAnyReached) return null;
        StoreTimesAfter(periodEnd, name, times);
        return times.Last(time => time <= periodEnd);
    }

    /// <summary>Replaces the remembered times of one value. Times up to the end of the period are left out.</summary>
    static void StoreTimesAfter(long periodEnd, string name, IEnumerable<long> times)
    {
        long[] laterTimes = [.. times.Where(time => time > periodEnd).Distinct().Order().Take(MaxRememberedTimes)];
        var entries = (RememberedTimesByName ?? []).Where(entry => entry.Key != name);
        if (laterTimes.Length > 0) entries = entries.Append(new(name, laterTimes));
        Stored.SetJson(Key, new Dictionary<string, long[]>(entries));
    }
}
