using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>
/// The values of a feature that begins anew with each of its periods: a season, a flower. Each period has a drawer of its own, and the clock
/// says which of them is open. One that a wrong clock has shut opens again as it was: nothing is lost, and nothing can be won in it a second time.
/// </summary>
/// <param name="name">SAVE: how the names of its own two values begin.</param>
/// <param name="keys">The feature's values, numbers and texts.</param>
/// <param name="hasDates">False: it begins whenever the player is ready. One that a wrong clock has begun ahead goes on when the clock is right, unless an earlier one does.</param>
public sealed class StoredPeriod(string name, ValueStore store, Func<IEnumerable<string>> keys, bool hasDates = true)
{
    /// <summary>SAVE: the names.</summary>
    /// <param name="Number">Counted from the first one on, in the order in which they began.</param>
    /// <param name="Doubts">So often the clock has gone back since, to one that had begun earlier.</param>
    /// <param name="OpenSince">Without dates of its own it goes on when the clock is set back to before its beginning, from here to <paramref name="OpenUntil"/>.</param>
    sealed record Period(DateTimeOffset Start, DateTimeOffset End, Dictionary<string, int>? Numbers = null, Dictionary<string, string>? Texts = null,
        int Number = 0, int Doubts = 0, DateTimeOffset? OpenSince = null, DateTimeOffset? OpenUntil = null)
    {
        public bool HoldsAt(DateTimeOffset now) => now < End && (Start <= now || OpenSince <= now && !(OpenUntil <= now));
    }

    /// <summary>So many different wrong dates in a row do no harm.</summary>
    const int MostShut = 10;

    readonly string presentKey = $"{name}_present_period", shutKey = $"{name}_last_period";

    /// <summary>Of the present one, whatever the clock says; null: there is none.</summary>
    public DateTimeOffset? Began => Present?.Start;

    /// <summary>Of the present one, from its beginning to its end.</summary>
    public TimeSpan Length => Present is { } present ? present.End - present.Start : TimeSpan.Zero;

    Period? Present => Read(presentKey) is [var present, ..] ? present : null;

    public void Begin(DateTimeOffset start, DateTimeOffset end) =>
        Open(new(start, end, Number: Present?.Number ?? Read(shutKey).Select(one => one.Number + 1).DefaultIfEmpty().Max()));

    /// <summary>Its time is up: its values leave their places.</summary>
    public void End()
    {
        var now = Run.Current.Clock.Utc;
        if (!hasDates && Present is { } present && now < present.End) Open(present with { OpenUntil = now, Doubts = present.Doubts + 1 });
        Shut(Read(shutKey));
    }

    /// <summary>They are gone for good.</summary>
    public void Forget()
    {
        End();
        store.Delete(shutKey);
    }

    /// <summary>Of several that hold now, the first to begin is the right one: the others can only have begun by a wrong clock. Their time may come: then they open, unless another runs.</summary>
    /// <returns>True: an earlier one goes on.</returns>
    public bool TryReopen()
    {
        var now = Run.Current.Clock.Utc;
        var (present, shut) = (Present, Read(shutKey));
        var found = shut.Append(present).OfType<Period>().Where(one => one.HoldsAt(now)).MinBy(one => (one.Doubts, one.Number));
        if (found == null && !hasDates && now < present?.End) Open(present with { OpenSince = now });
        if (found == null || found == present) return false;
        shut.Remove(found);
        Shut(shut);
        store.Set(shutKey, StoredJson.Write(Read(shutKey).ConvertAll(one => one.Number > found.Number ? one with { Doubts = one.Doubts + 1 } : one)));
        foreach (var (key, number) in found.Numbers ?? []) store.Set(key, number);
        foreach (var (key, text) in found.Texts ?? []) store.Set(key, text);
        Open(found with { Doubts = 0, OpenUntil = null });
        return true;
    }

    void Open(Period one)
    {
        store.Set(presentKey, StoredJson.Write(one with { Numbers = null, Texts = null }));
        Run.Current.Get<Prefs>().Save();
    }

    /// <param name="others">That are shut already, the latest first.</param>
    void Shut(List<Period> others)
    {
        var (numbers, texts) = (new Dictionary<string, int>(), new Dictionary<string, string>());
        foreach (string key in keys())
        {
            if (store.Any(key) is int number) numbers[key] = number;
            if (store.Any(key) is string text) texts[key] = text;
            store.Delete(key);
        }
        if (Present is { } present) others = [present with { Numbers = numbers, Texts = texts }, .. others.Take(MostShut - 1)];
        store.Delete(presentKey);
        store.Set(shutKey, StoredJson.Write(others));
        Run.Current.Get<Prefs>().Save();
    }

    /// <summary>SAVE: a single one stood there without brackets.</summary>
    List<Period> Read(string key)
    {
        try { return store.TextOrNull(key) is { } text ? [.. (StoredJson.Read<List<Period?>>(text.StartsWith('[') ? text : $"[{text}]") ?? []).OfType<Period>()] : []; }
        catch (JsonException) { return []; }
    }
}
