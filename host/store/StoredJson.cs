using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Wemble.Host;

/// <summary>
/// Reads and writes the JSON of stored values and of servers. Unknown members are ignored. If a member is null in the text, it keeps the
/// value that the constructor gave it. The game's own content is read with <see cref="Assets.Json"/> instead.
/// </summary>
public static class StoredJson
{
    static readonly JsonSerializerOptions withoutNulls = NewOptions(JsonIgnoreCondition.WhenWritingNull);
    static readonly JsonSerializerOptions withNulls = NewOptions(JsonIgnoreCondition.Never);

    static readonly JsonSerializerOptions readOptions = new(withoutNulls)
    {
        // The built-in server sends some files of the game's content, in which enum values are written as names.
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

    /// <summary>Writes an object, without the members that are null.</summary>
    public static string Write<T>(T value) => JsonSerializer.Serialize(value, withoutNulls);

    /// <summary>Writes an object with all its members, also those that are null. The cloud save contains them.</summary>
    public static string WriteWithNulls<T>(T value) => JsonSerializer.Serialize(value, withNulls);

    /// <returns>Null if the text is "null".</returns>
    /// <param name="refuseNullItems">Whether a list with a null in it is refused, so that the caller needn't check its items.</param>
    /// <exception cref="JsonException">The text isn't valid JSON, or it doesn't match the type.</exception>
    public static T? Read<T>(string text, bool refuseNullItems = false)
    {
        var node = JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false });
        RemoveNulls(node, refuseNullItems);  // the serializer would write them over the values from the constructor
        return ReadOrThrowJsonException(() => node.Deserialize<T>(readOptions));
    }

    /// <summary>
    /// Like <see cref="Read{T}"/>, for a type that is only known at run time. It doesn't check a <see cref="DurationAttribute"/>.
    /// </summary>
    public static object? Read(string text, Type type) =>
        ReadOrThrowJsonException(() => Read<JsonNode>(text).Deserialize(type, withoutNulls));

    /// <summary>
    /// Turns a <see cref="NotSupportedException"/> into a <see cref="JsonException"/>. The serializer throws it if the text lacks the tag
    /// that tells the type of an object. That is a fault of the text, like any other.
    /// </summary>
    static T ReadOrThrowJsonException<T>(Func<T> read)
    {
        try { return read(); }
        catch (NotSupportedException e) { throw new JsonException(e.Message, e); }
    }

    /// <summary>
    /// Removes all members that are null, so that the object read from this JSON keeps its constructor's values for them. Nulls in lists
    /// stay, or are an error if they are refused.
    /// </summary>
    static void RemoveNulls(JsonNode? node, bool refuseNullItems)
    {
        if (node is JsonArray list)
        {
            foreach (var item in list)
            {
                if (item == null && refuseNullItems) throw new JsonException("A list has an entry that is null.");
                RemoveNulls(item, refuseNullItems);
            }
        }
        if (node is JsonObject members)
        {
            foreach (var (name, value) in members.ToArray())
            {
                if (value == null) members.Remove(name);
                else RemoveNulls(value, refuseNullItems);
            }
        }
    }
}
