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

    /// <summary>
    /// Corrects a stored time that is in the future because the player's clock was wrong. For example, the clock showed 8 May when the
    /// player took the daily gift, but today is 1 May. Then the gift counts as taken on 1 May. When 8 May comes, it counts as taken on
    /// 8 May too, because the player has already got the gift of that day.
    /// </summary>
    /// <param name="name">The name of the stored value.</param>
    /// <param name="time">The stored time, for example in ticks or seconds. The other times must have the same unit.</param>
    /// <param name="latest">The latest time that can be right, for example now.</param>
    /// <returns>The corrected time, at most <paramref name="latest"/>. If it has changed, the caller must store it.</returns>
    public static long Correct(string name, long time, long latest)
    {
        if (time > latest)
        {
            var timesToRemember = RememberedTimesOf(name).Append(time);
            StoreTimesAfter(latest, name, timesToRemember);
            return latest;
        }
        long? rememberedTime = TakeRememberedTimeUpTo(latest, name);  // in the example, 8 May
        return rememberedTime == null ? time : Math.Max(time, rememberedTime.Value);
    }

    static long[] RememberedTimesOf(string name) => RememberedTimesByName?.GetValueOrDefault(name) ?? [];

    /// <summary>Returns the last remembered time up to the limit, and forgets it and all earlier ones.</summary>
    /// <returns>Null if there is none.</returns>
    static long? TakeRememberedTimeUpTo(long limit, string name)
    {
        long[] times = RememberedTimesOf(name);
        bool isAnyReached = times.Length > 0 && times[0] <= limit;
        if (!isAnyReached) return null;
        StoreTimesAfter(limit, name, times);
        return times.Last(time => time <= limit);
    }

    /// <summary>Replaces the remembered times of one value. Times up to the limit are left out.</summary>
    static void StoreTimesAfter(long limit, string name, IEnumerable<long> times)
    {
        long[] laterTimes = [.. times.Where(time => time > limit).Distinct().Order().Take(MaxRememberedTimes)];
        var entries = (RememberedTimesByName ?? []).Where(entry => entry.Key != name);
        if (laterTimes.Length > 0) entries = entries.Append(new(name, laterTimes));
        Stored.SetJson(Key, new Dictionary<string, long[]>(entries));
    }
}
