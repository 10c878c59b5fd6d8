using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Wemble.Host;

/// <summary>
/// JSON of stored records and of what servers send. Names are exact and unknown ones ignored; a null keeps the value that the
/// constructor gave. For our own content see <see cref="Assets.Json"/>.
/// </summary>
public static class StoredJson
{
    static readonly JsonSerializerOptions withoutNulls = NewOptions(JsonIgnoreCondition.WhenWritingNull);
    static readonly JsonSerializerOptions withNulls = NewOptions(JsonIgnoreCondition.Never);

    // Our own server passes on files of the content, which call the members of enumerations by name.
    static readonly JsonSerializerOptions reading = new(withoutNulls)
    {
        Converters = { new JsonStringEnumConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { DurationAttribute.CheckAfterReading } },
    };

    static JsonSerializerOptions NewOptions(JsonIgnoreCondition ignored) => new()
    {
        DefaultIgnoreCondition = ignored,
        IncludeFields = true,
        ReferenceHandler = ReferenceHandler.IgnoreCycles,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new TypeKeyedConverter() },
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, withoutNulls);

    /// <summary>For readers that miss a member that is left out.</summary>
    public static string WriteWithNulls<T>(T value) => JsonSerializer.Serialize(value, withNulls);

    /// <returns>Null for the JSON null. Text that is no JSON, or does not fit, is a <see cref="JsonException"/>.</returns>
    /// <param name="wholeLists">A null in a list does not fit either: whoever walks the list would stumble over it.</param>
    public static T? Read<T>(string text, bool wholeLists = false)
    {
        var node = JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false });
        DropNulls(node, wholeLists);
        return Fitting(() => node.Deserialize<T>(reading));
    }

    /// <summary>The same for a type that is only known at run time.</summary>
    public static object? Read(string text, Type type) => Fitting(() => Read<JsonNode>(text).Deserialize(type, withoutNulls));

    /// <summary>Of a member that lacks the tag of its kind the reader says that such a thing can never be read; it is the text that does not fit.</summary>
    static T Fitting<T>(Func<T> read)
    {
        try { return read(); }
        catch (NotSupportedException e) { throw new JsonException(e.Message, e); }
    }

    static void DropNulls(JsonNode? node, bool wholeLists)
    {
        if (node is JsonArray list)
            foreach (var item in list) DropNulls(item ?? (wholeLists ? throw new JsonException("A list has an entry that is null.") : null), wholeLists);
        if (node is not JsonObject o) return;
        foreach (var (name, value) in o.ToArray())
            if (value == null) o.Remove(name);
            else DropNulls(value, wholeLists);
    }
}
