using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>
/// The values of a feature that begins anew with each of its periods: a season, a flower. Each period has a drawer of its own, and the clock
/// says which of them is open. One that a wrong clock has shut opens again as it was: nothing is lost, and nothing can be won in it a second time.
/// </summary>
/// <param name="name">SAVE: how the names of its own two values begin.</param>
/// <param name="keys">The feature's values, numbers and texts.</param>
/// <param name="hasDates">False: it begins whenever the player is ready, and goes on when the clock is set back to before its beginning.</param>
public sealed class StoredPeriod(string name, ValueStore store, Func<IEnumerable<string>> keys, bool hasDates = true)
{
    /// <summary>SAVE: the names.</summary>
    /// <param name="OpenSince">The clock was set back to before its beginning: from here on it lasts as long.</param>
    sealed record Period(DateTimeOffset Start, DateTimeOffset End, Dictionary<string, int>? Numbers = null, Dictionary<string, string>? Texts = null, DateTimeOffset? OpenSince = null)
    {
        public bool HoldsAt(DateTimeOffset now) => (OpenSince ?? Start) <= now && now < EndAt(now);
        public DateTimeOffset EndAt(DateTimeOffset now) => now < Start && OpenSince is { } since ? since + (End - Start) : End;
    }

    /// <summary>So many different wrong dates in a row do no harm.</summary>
    const int MostShut = 10;

    readonly string presentKey = $"{name}_present_period", shutKey = $"{name}_last_period";

    /// <summary>Of the present one, whatever the clock says; null: there is none.</summary>
    public DateTimeOffset? Began => Present?.Start;

    /// <summary>Of the present one, by the clock as it stands.</summary>
    public DateTimeOffset? Ends => Present?.EndAt(Run.Current.Clock.Utc);

    /// <summary>Of the present one, from its beginning to its end.</summary>
    public TimeSpan Length => Present is { } present ? present.End - present.Start : TimeSpan.Zero;

    Period? Present => Read(presentKey) is [var present, ..] ? present : null;

    public void Begin(DateTimeOffset start, DateTimeOffset end) => Open(new(start, end));

    /// <summary>Its time is up: its values leave their places.</summary>
    public void End()
    {
        var (numbers, texts) = (new Dictionary<string, int>(), new Dictionary<string, string>());
        foreach (string key in keys())
        {
            if (store.Any(key) is int number) numbers[key] = number;
            if (store.Any(key) is string text) texts[key] = text;
            store.Delete(key);
        }
        if (Present is { } present) store.Set(shutKey, StoredJson.Write(Read(shutKey).Take(MostShut - 1).Prepend(present with { Numbers = numbers, Texts = texts })));
        store.Delete(presentKey);
        Run.Current.Get<Prefs>().Save();
    }

    /// <summary>They are gone for good.</summary>
    public void Forget()
    {
        End();
        store.Delete(shutKey);
    }

    /// <summary>Of several that hold now, the one with the earliest beginning is right: a clock that was ahead has begun the others.</summary>
    /// <returns>True: another goes on.</returns>
    public bool TryReopen()
    {
        var now = Run.Current.Clock.Utc;
        var present = Present;
        // Reversed: one that was begun again for the same days gives way to itself.
        var found = Read(shutKey).Prepend(present).Reverse().OfType<Period>().Where(one => one.HoldsAt(now)).MinBy(one => one.Start);
        if (found == null && !hasDates && now < present?.Start) Open(present with { OpenSince = now });
        if (found == null || found == present) return false;
        End();
        store.Set(shutKey, StoredJson.Write(Read(shutKey).FindAll(one => one.Start != found.Start)));
        foreach (var (key, number) in found.Numbers ?? []) store.Set(key, number);
        foreach (var (key, text) in found.Texts ?? []) store.Set(key, text);
        Open(found);
        return true;
    }

    void Open(Period one)
    {
        store.Set(presentKey, StoredJson.Write(one with { Numbers = null, Texts = null }));
        Run.Current.Get<Prefs>().Save();
    }

    /// <summary>SAVE: a single one stood there without brackets.</summary>
    List<Period> Read(string key)
    {
        try { return store.TextOrNull(key) is { } text ? [.. (StoredJson.Read<List<Period?>>(text.StartsWith('[') ? text : $"[{text}]") ?? []).OfType<Period>()] : []; }
        catch (JsonException) { return []; }
    }
}
