using System.Text.Json;

namespace Wemble.LiveOps;

public interface IDated
{
    DateTimeOffset When { get; set; }
}

/// <summary>A list of dated events, such as purchases, which is saved as one JSON text.</summary>
/// <param name="maxEntries">
/// How many entries are kept. The oldest are dropped, because the whole text is read and written for each new entry, and uploaded with the
/// player's progress.
/// </param>
abstract class History<T>(string key, int maxEntries = int.MaxValue) where T : class, IDated
{
    T? lastRecorded;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>The entries before anything has been recorded.</summary>
    protected virtual List<T> EntriesOfNewPlayer => [];

    /// <summary>Reads all entries, the oldest first.</summary>
    public virtual List<T> Read()
    {
        string? json = Prefs.TextOrNull(key);
        if (json == null) return EntriesOfNewPlayer;
        try
        {
            var entries = StoredJson.Read<List<T>>(json, refuseNullItems: true) ?? [];
            CorrectFutureDates(entries);
            return entries;
        }
        catch (JsonException) { return []; }
    }

    /// <summary>Corrects dates that lie in the future because the clock was wrong when they were recorded.</summary>
    void CorrectFutureDates(List<T> entries)
    {
        bool hasChanged = false;
        foreach (var (index, entry) in entries.Index())
        {
            var date = Stored.CorrectTime(name: $"{key} {index}", entry.When);  // replaces a future date by the current time
            if (date == entry.When) continue;
            entry.When = date;
            hasChanged = true;
        }
        if (hasChanged) Write(entries);
    }

    public void Record(T entry)
    {
        if (ReferenceEquals(entry, lastRecorded)) return;  // the caller has passed the same object twice
        Write([.. Read().TakeLast(maxEntries - 1), entry]);
        lastRecorded = entry;
    }

    public void Clear()
    {
        Write([]);
        lastRecorded = null;
    }

    void Write(List<T> entries)
    {
        Prefs.Set(key, StoredJson.Write(entries));
        Prefs.Save();
    }

    public static List<T> Within(IEnumerable<T> entries, TimeSpan maxAge)
    {
        var now = Run.Current.Clock.Now;
        return [.. entries.Where(entry => now - entry.When <= maxAge)];
    }
}
