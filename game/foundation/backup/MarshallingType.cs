using System.Text;
using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>The text format of a backup.</summary>
public sealed record MarshallingType(Func<JsonObject, string> Serializer, Func<string, JsonObject> Deserializer)
{
    public static readonly MarshallingType Json = new(StoredJson.WriteWithNulls, text => JsonNode.Parse(text)!.AsObject());

    /// <summary>JSON in Base64. An unreadable text counts as an empty backup.</summary>
    public static readonly MarshallingType Binary = new(WriteBase64, ReadBase64);

    static string WriteBase64(JsonObject payload) => Convert.ToBase64String(Encoding.UTF8.GetBytes(payload.ToJsonString()));

    static JsonObject ReadBase64(string text)
    {
        try { return JsonNode.Parse(Convert.FromBase64String(text)) as JsonObject ?? []; }
        catch (Exception e) when (e is FormatException or System.Text.Json.JsonException) { return []; }
    }
}
