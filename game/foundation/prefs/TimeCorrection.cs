namespace Wemble.Foundation;

/// <summary>
/// Corrects stored times that are too far in the future because the player's clock was ahead when they were stored. Otherwise the player
/// would have to wait until the clock reaches them. The original times are remembered, and count again when they really come.
/// </summary>
/// <example>
/// Today is 1 May, but the clock shows 8 May when the player takes the daily gift. When the clock is right again, the gift counts as
/// taken on 1 May, and 8 May is remembered. When 8 May comes, that day's gift counts as taken too, because the player already has it.
/// </example>
static class TimeCorrection
{
    /// <summary>SAVE: this key stores the remembered times of each value by the value's name, earliest first.</summary>
    const string Key = "moments_ahead";
    const int MaxRememberedTimes = 50;

    static Dictionary<string, long[]>? RememberedTimesByName => Stored.CachedJson<Dictionary<string, long[]>>(Key);

    /// <summary>
    /// Replaces a stored time that is later than possible by the latest possible one. But perhaps the clock is wrong, and not the stored
    /// time. So the stored time is remembered, and counts again when the clock has reached it.
    /// </summary>
    /// <param name="name">The name of the stored value.</param>
    /// <param name="time">The stored time, in ticks or seconds. Each name must always use the same unit.</param>
    /// <param name="latest">The latest time that can be right, for example now.</param>
    /// <returns>The corrected time, at most <paramref name="latest"/>. If it has changed, the caller must store it.</returns>
    public static long Correct(string name, long time, long latest)
    {
        if (time > latest)
        {
            Remember(name, time, latest);
            return latest;
        }
        long? rememberedTime = TakeRememberedTimeUpTo(latest, name);  // a time that was too late before, and has come by now
        if (rememberedTime == null) return time;
        return Math.Max(time, rememberedTime.Value);  // the stored time may have been set again since
    }

    /// <summary>Adds a time to the remembered ones, and forgets those up to <paramref name="latest"/>.</summary>
    static void Remember(string name, long time, long latest) => StoreTimes(name, RememberedTimesOf(name).Append(time), laterThan: latest);

    static long[] RememberedTimesOf(string name) => RememberedTimesByName?.GetValueOrDefault(name) ?? [];

    /// <summary>Returns the last remembered time up to <paramref name="latest"/>, and forgets it and all earlier ones.</summary>
    /// <returns>Null if there is none.</returns>
    static long? TakeRememberedTimeUpTo(long latest, string name)
    {
        long[] times = RememberedTimesOf(name);
        bool isAnyReached = times.Length > 0 && times[0] <= latest;
        if (!isAnyReached) return null;
        StoreTimes(name, times, laterThan: latest);
        return times.Last(time => time <= latest);
    }

    /// <summary>Replaces the remembered times of one value. Times up to <paramref name="laterThan"/> are left out.</summary>
    static void StoreTimes(string name, IEnumerable<long> times, long laterThan)
    {
        long[] laterTimes = [.. times.Where(time => time > laterThan).Distinct().Order().Take(MaxRememberedTimes)];
        var entries = (RememberedTimesByName ?? []).Where(entry => entry.Key != name);
        if (laterTimes.Length > 0) entries = entries.Append(new(name, laterTimes));
        Stored.SetJson(Key, new Dictionary<string, long[]>(entries));
    }
}
