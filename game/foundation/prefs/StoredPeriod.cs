using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>
/// The values of a feature that begins anew with each of its periods: a season, a flower. Those of the last one are kept. When the clock
/// is found within it once more, it was only wrong, and the last period changes places with what has begun since: nothing is lost, and
/// nothing can be won in it a second time.
/// </summary>
/// <param name="name">SAVE: how the names of its own two values begin.</param>
/// <param name="keys">The feature's values, numbers and texts.</param>
public sealed class StoredPeriod(string name, ValueStore store, Func<IEnumerable<string>> keys)
{
    /// <summary>SAVE: the names.</summary>
    sealed record Period(DateTimeOffset Start, DateTimeOffset End, Dictionary<string, int>? Numbers = null, Dictionary<string, string>? Texts = null)
    {
        public bool Holds(DateTimeOffset moment) => Start <= moment && moment < End;
    }

    /// <summary>After so long in the present one the clock is believed: the last one is really over.</summary>
    static readonly TimeSpan doubt = TimeSpan.FromDays(2);

    readonly string presentKey = $"{name}_present_period", lastKey = $"{name}_last_period";

    /// <summary>Of the present one, whatever the clock says; null: there is none.</summary>
    public DateTimeOffset? Began => Read(presentKey)?.Start;

    /// <summary>Of the present one, from its beginning to its end.</summary>
    public TimeSpan Length => Read(presentKey) is { } present ? present.End - present.Start : TimeSpan.Zero;

    public void Begin(DateTimeOffset start, DateTimeOffset end) => Write(presentKey, new(start, end));

    /// <summary>Its time is up: its values leave their places.</summary>
    public void End()
    {
        var present = Read(presentKey);
        var taken = Take(present ?? new(default, default));
        if (present != null) Write(lastKey, taken);
    }

    /// <summary>They are gone for good.</summary>
    public void Forget()
    {
        Take(new(default, default));
        store.Delete(lastKey);
        Run.Current.Get<Prefs>().Save();
    }

    /// <returns>True: the last period goes on.</returns>
    public bool TryReopen()
    {
        var now = Run.Current.Clock.Utc;
        if (Read(lastKey) is not { } last) return false;
        var present = Read(presentKey);
        bool goesOn = present?.Holds(now) == true;
        if (goesOn && now - present!.Start > doubt) store.Delete(lastKey);
        if (goesOn || !last.Holds(now)) return false;
        if (present == null) store.Delete(lastKey);
        else Write(lastKey, Take(present));
        foreach (var (key, number) in last.Numbers ?? []) store.Set(key, number);
        foreach (var (key, text) in last.Texts ?? []) store.Set(key, text);
        Begin(last.Start, last.End);
        return true;
    }

    Period Take(Period period)
    {
        var taken = period with { Numbers = [], Texts = [] };
        foreach (string key in keys())
        {
            if (store.Any(key) is int number) taken.Numbers[key] = number;
            if (store.Any(key) is string text) taken.Texts[key] = text;
            store.Delete(key);
        }
        store.Delete(presentKey);
        return taken;
    }

    void Write(string key, Period period)
    {
        store.Set(key, StoredJson.Write(period));
        Run.Current.Get<Prefs>().Save();
    }

    Period? Read(string key)
    {
        try { return store.TextOrNull(key) is { } text ? StoredJson.Read<Period>(text) : null; }
        catch (JsonException) { return null; }
    }
}
