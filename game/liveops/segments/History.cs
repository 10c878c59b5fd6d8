using System.Text.Json;

namespace Wemble.LiveOps;

public interface IDated
{
    DateTimeOffset When();
}

/// <summary>A list that only grows, kept as one JSON text.</summary>
abstract class History<T>(string key) where T : class, IDated, new()
{
    T? lastRecorded;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>SAVE: a history that was never written holds one blank entry.</summary>
    public virtual List<T> Read()
    {
        if (Prefs.TextOrNull(key) is not { } json) return [new T()];
        try { return StoredJson.Read<List<T>>(json, wholeLists: true) ?? []; }
        catch (JsonException) { return []; }
    }

    public void Record(T entry)
    {
        if (ReferenceEquals(entry, lastRecorded)) return;
        Write([.. Read(), entry]);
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

    /// <summary>What lies in the future, after the clock was set back, is outside too.</summary>
    public static List<T> Within(IEnumerable<T> entries, TimeSpan timeBound)
    {
        var now = Run.Current.Clock.Now;
        return [.. entries.Where(entry => entry.When() <= now && now - entry.When() <= timeBound)];
    }
}
