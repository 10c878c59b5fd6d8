using System.Text.Json;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Passes;

/// <summary>A feature's whole state as one JSON text among the stored values.</summary>
static class StoredRecord
{
    /// <summary>A new one where none is stored, or the text is damaged.</summary>
    public static T Load<T>(string key) where T : new()
    {
        string text = Run.Current.Get<Prefs>().Text(key);
        try { return (text == "" ? default : StoredJson.Read<T>(text, wholeLists: true)) ?? new(); }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            Run.Current.Note($"The stored value '{key}' is damaged and begins anew: {e.Message}");
            return new();
        }
    }

    /// <returns>The text.</returns>
    public static string Save<T>(string key, T record)
    {
        var prefs = Run.Current.Get<Prefs>();
        string text = StoredJson.WriteWithNulls(record);
        prefs.Set(key, text);
        prefs.Save();
        return text;
    }
}
