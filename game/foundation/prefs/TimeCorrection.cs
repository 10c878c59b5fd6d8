namespace Wemble.Foundation;

/// <summary>
/// Clocks are wrong now and then: a flat battery, a wrong year, a player who sets theirs ahead. A moment that was stored meanwhile may lie
/// further ahead than it can have meant. It counts as the latest that it can mean, and is stored so, or its wait would never end.
/// What it said is remembered, and holds again once the clock comes round to it: who moves the clock to and fro gets nothing twice.
/// </summary>
static class TimeCorrection
{
    const string Key = "moments_ahead";  // SAVE: by the names of their values, the nearest first
    const int MostOfOne = 50;

    /// <param name="moment">In any unit, as the value with that name has it.</param>
    /// <param name="latest">That it can mean now: now itself, for what is past.</param>
    /// <param name="near">What lies no further ahead holds already.</param>
    /// <returns>Unless it is the given one, it is to be stored in its place.</returns>
    public static long Correct(string name, long moment, long latest, long? near = null)
    {
        near ??= latest;
        var all = Stored.CachedJson<Dictionary<string, long[]>>(Key);
        long[] ahead = all?.GetValueOrDefault(name) ?? [];
        if (moment <= latest && (ahead.Length == 0 || ahead[0] > near)) return moment;
        long mended = Math.Min(latest, Math.Max(moment, ahead.LastOrDefault(one => one <= near)));
        Remember(all ?? [], name, [.. ahead.Append(moment).Where(one => one > near).Distinct().Order().Take(MostOfOne)]);
        return mended;
    }

    static void Remember(Dictionary<string, long[]> all, string name, long[] ahead)
    {
        var others = all.Where(value => value.Key != name);
        Stored.SetJson(Key, new Dictionary<string, long[]>(ahead.Length == 0 ? others : others.Append(new(name, ahead))));
    }
}
