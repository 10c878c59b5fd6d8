using System.Text.Json;

namespace Wemble.LiveOps;

public interface IDated
{
    DateTimeOffset When { get; set; }
}

/// <summary>A list of what has happened, kept as one JSON text.</summary>
/// <param name="most">Of more the oldest go: the text is read and written with each entry, and travels with the garden.</param>
abstract class History<T>(string key, int most = int.MaxValue) where T : class, IDated, new()
{
    T? lastRecorded;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>SAVE: a history that was never written holds one blank entry.</summary>
    public virtual List<T> Read()
    {
        if (Prefs.TextOrNull(key) is not { } json) return [new T()];
        try { return Mended(StoredJson.Read<List<T>>(json, wholeLists: true) ?? []); }
        catch (JsonException) { return []; }
    }

    List<T> Mended(List<T> entries)
    {
        bool isMended = false;
        foreach (var (i, entry) in entries.Index())
        {
            var when = Stored.Mend($"{key} {i}", entry.When);
            if (when == entry.When) continue;
            (entry.When, isMended) = (when, true);
        }
        if (isMended) Write(entries);
        return entries;
    }

    public void Record(T entry)
    {
        if (ReferenceEquals(entry, lastRecorded)) return;
        Write([.. Read().TakeLast(most - 1), entry]);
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

    public static List<T> Within(IEnumerable<T> entries, TimeSpan timeBound)
    {
        var now = Run.Current.Clock.Now;
        return [.. entries.Where(entry => now - entry.When <= timeBound)];
    }
}
