using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>One section of the configuration that the server sent, as JSON text under its own key.</summary>
public readonly record struct RemoteEntry(string Key)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public bool IsThere => Prefs.Has(Key);

    /// <summary>Null while the server has sent none.</summary>
    public string? Json => Prefs.TextOrNull(Key);

    public void Save(string json)
    {
        Prefs.Set(Key, json);
        Prefs.Save();
    }

    public void Remove() => Prefs.Delete(Key);

    /// <summary>Null, with a line in the log, where the text is empty or does not fit: the feature then takes its own configuration.</summary>
    public T? Read<T>() where T : class
    {
        if (string.IsNullOrWhiteSpace(Json)) return null;
        try { return StoredJson.Read<T>(Json); }
        catch (System.Text.Json.JsonException e)
        {
            Run.Current.Note($"The server's {Key} can't be read: {e.Message}");
            return null;
        }
    }
}
