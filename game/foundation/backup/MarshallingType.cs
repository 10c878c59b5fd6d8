using System.Text;
using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>How a backup's members become one text, and back.</summary>
public sealed record MarshallingType(Func<JsonObject, string> Serializer, Func<string, JsonObject> Deserializer)
{
    public static readonly MarshallingType Json = new(StoredJson.WriteWithNulls, text => JsonNode.Parse(text)!.AsObject());

    /// <summary>Bytes in Base64. They hold values alone, no names of classes; what can't be read has no members.</summary>
    public static readonly MarshallingType Binary = new(payload => Convert.ToBase64String(Encoding.UTF8.GetBytes(payload.ToJsonString())), ReadBytes);

    static JsonObject ReadBytes(string text)
    {
        try { return JsonNode.Parse(Convert.FromBase64String(text)) as JsonObject ?? []; }
        catch (Exception e) when (e is FormatException or System.Text.Json.JsonException) { return []; }
    }
}
