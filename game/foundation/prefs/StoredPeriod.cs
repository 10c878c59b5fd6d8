using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>
/// Keeps the values of a feature that starts from zero in each of its periods, such as a season pass. When a period ends, its values are
/// stored away together with its dates. If the clock was wrong and the period should still be running, it is reopened with its values. So
/// the player loses nothing, and can't win anything twice.
/// </summary>
/// <param name="name">SAVE: the keys of the two stored values begin with this name.</param>
/// <param name="keys">Returns the keys of the feature's values. They may be numbers or texts.</param>
/// <param name="hasFixedDates">
/// True if the calendar decides when the periods start. False if a period starts whenever the player is ready: then it goes on even if the
/// clock is set back to before its start.
/// </param>
public sealed class StoredPeriod(string name, ValueStore store, Func<IEnumerable<string>> keys, bool hasFixedDates = true)
{
    /// <summary>A period as it is stored. SAVE: don't change the names of the members.</summary>
    /// <param name="Numbers">The feature's numbers by key. Null in the current period.</param>
    /// <param name="Texts">The feature's texts by key. Null in the current period.</param>
    /// <param name="OpenSince">
    /// The time to which the clock was set back, if that was before the start. The full length counts from there.
    /// </param>
    sealed record Period(DateTimeOffset Start, DateTimeOffset End, Dictionary<string, int>? Numbers = null,
        Dictionary<string, string>? Texts = null, DateTimeOffset? OpenSince = null)
    {
        public bool IsRunningAt(DateTimeOffset now) => (OpenSince ?? Start) <= now && now < EndAt(now);

        /// <summary>The end of the period. It depends on the current time, because the clock may have been set back.</summary>
        public DateTimeOffset EndAt(DateTimeOffset now)
        {
            if (OpenSince == null || now >= Start) return End;
            var length = End - Start;
            return OpenSince.Value + length;
        }
    }

    /// <summary>How many closed periods are kept. Each wrong date of the clock may close one.</summary>
    const int MaxClosedPeriods = 10;

    readonly string currentKey = $"{name}_present_period", closedKey = $"{name}_last_period";

    /// <summary>The start of the current period, or null if there is none. It may be in the future if the clock was set back.</summary>
    public DateTimeOffset? StartTime => Current?.Start;

    /// <summary>The end of the current period, or null if there is none.</summary>
    public DateTimeOffset? EndTime => Current?.EndAt(Run.Current.Clock.Utc);

    /// <summary>The time from the start to the end of the current period. Zero if there is none.</summary>
    public TimeSpan Length => Current is { } current ? current.End - current.Start : TimeSpan.Zero;

    Period? Current => Read(currentKey).FirstOrDefault();

    public void Begin(DateTimeOffset start, DateTimeOffset end) => StoreCurrent(new(start, end));

    /// <summary>Closes the current period. The feature's values are moved into the stored record of this period.</summary>
    public void End()
    {
        var numbers = new Dictionary<string, int>();
        var texts = new Dictionary<string, string>();
        foreach (string key in keys())
        {
            object? value = store.ValueOf(key);
            if (value is int number) numbers[key] = number;
            if (value is string text) texts[key] = text;
            store.Delete(key);
        }
        if (Current is { } current)
        {
            var closed = current with { Numbers = numbers, Texts = texts };
            var earlierPeriods = Read(closedKey).Take(MaxClosedPeriods - 1);
            store.Set(closedKey, StoredJson.Write(earlierPeriods.Prepend(closed)));
        }
        store.Delete(currentKey);
        Run.Current.Get<Prefs>().Save();
    }

    /// <summary>Deletes the current period and all closed ones, with their values.</summary>
    public void Forget()
    {
        End();
        store.Delete(closedKey);
    }

    /// <summary>
    /// If a wrong clock has closed a period too early, reopens it as the current one. Call this before checking whether the current period
    /// has ended.
    /// </summary>
    /// <returns>True if another period is now the current one.</returns>
    public bool TryReopen()
    {
        var now = Run.Current.Clock.Utc;
        var current = Current;
        var periodRunningNow = FindRunningPeriod(current, now);  // the current period or a closed one
        if (periodRunningNow == null)
        {
            // If the clock was set back, the current period may lie in the future. A period without fixed dates is then moved to now.
            if (!hasFixedDates) MoveToNowIfInFuture(current, now);
            return false;
        }
        if (periodRunningNow == current) return false;

        End();  // closes the current period and keeps its values
        Reopen(periodRunningNow);
        return true;
    }

    /// <summary>If the clock was set back to before the period's start, the period runs from now on, for its full length.</summary>
    void MoveToNowIfInFuture(Period? current, DateTimeOffset now)
    {
        bool wasClockSetBack = now < current?.Start;
        if (wasClockSetBack) StoreCurrent(current! with { OpenSince = now });
    }

    /// <summary>
    /// Finds the period that is running by the clock. If there are several, a wrong clock has begun the later ones too early. If the same
    /// period was begun twice, the player's progress is in the first one.
    /// </summary>
    Period? FindRunningPeriod(Period? current, DateTimeOffset now)
    {
        var inOrderOfBeginning = Read(closedKey);
        inOrderOfBeginning.Reverse();
        if (current != null) inOrderOfBeginning.Add(current);
        return inOrderOfBeginning.Where(period => period.IsRunningAt(now)).MinBy(period => period.Start);  // the first of equal ones
    }

    void Reopen(Period closed)
    {
        var stillClosed = Read(closedKey).FindAll(period => period.Start != closed.Start);
        store.Set(closedKey, StoredJson.Write(stillClosed));
        foreach (var (key, number) in closed.Numbers ?? []) store.Set(key, number);
        foreach (var (key, text) in closed.Texts ?? []) store.Set(key, text);
        StoreCurrent(closed);
    }

    /// <summary>Stores the dates of the current period. Its values are stored under the feature's own keys.</summary>
    void StoreCurrent(Period period)
    {
        store.Set(currentKey, StoredJson.Write(period with { Numbers = null, Texts = null }));
        Run.Current.Get<Prefs>().Save();
    }

    /// <summary>Reads a list of periods, the last closed one first. SAVE: older versions stored a single period without brackets.</summary>
    List<Period> Read(string key)
    {
        string? text = store.TextOrNull(key);
        if (text == null) return [];
        string list = text.StartsWith('[') ? text : $"[{text}]";
        try { return [.. (StoredJson.Read<List<Period?>>(list) ?? []).OfType<Period>()]; }
        catch (JsonException) { return []; }
    }
}
