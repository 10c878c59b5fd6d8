using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>Values that the server gives to single levels: a list of <c>{ "l": level, MEMBER: value }</c>. The first of a level counts.</summary>
public readonly record struct RemoteLevelList(string Key, string Member, string Unreadable)
{
    public RemoteEntry Entry => new(Key, Unreadable, $"{Unreadable}IsNullOrEmpty");

    /// <summary>Null where the server gives the level none, or none that can be read. Ask for numbers as <c>int?</c>.</summary>
    public T? Get<T>(int level)
    {
        if (Find(level) is not { } value) return default;
        try { return StoredJson.Read<T>(value.ToJsonString()); }
        catch (JsonException)
        {
            RemoteEntry.ReportError(Unreadable + Entry.Json);
            return default;
        }
    }

    JsonNode? Find(int level)
    {
        foreach (var record in Entry.Read<JsonArray>() ?? [])
            if (record is JsonObject o && o["l"] is JsonValue number && number.TryGetValue(out int l) && l == level) return o[Member];
        return null;
    }
}
