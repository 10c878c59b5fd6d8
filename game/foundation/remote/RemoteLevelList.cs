using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>Values that the server gives to single levels: a list of <c>{ "l": level, MEMBER: value }</c>. The first of a level counts.</summary>
public readonly record struct RemoteLevelList(string Key, string Member)
{
    public RemoteEntry Entry => new(Key);

    public bool Has(int level) => Find(level) != null;

    public T? Get<T>(int level) => Find(level) is { } value ? StoredJsonOf<T>(value) : default;

    JsonNode? Find(int level)
    {
        foreach (var record in Entry.Read<JsonArray>() ?? [])
            if (record is JsonObject o && o["l"] is JsonValue number && number.TryGetValue(out int l) && l == level) return o[Member];
        return null;
    }

    static T? StoredJsonOf<T>(JsonNode value) => Host.StoredJson.Read<T>(value.ToJsonString());
}
