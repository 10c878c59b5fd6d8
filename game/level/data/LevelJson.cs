using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Wemble.Level;

/// <summary>
/// Levels as text, in two forms of one object: with short keys (files, servers, caches) and with the members' full names.
/// Unknown keys are ignored and missing or null ones keep their defaults, so old games read new levels.
/// </summary>
public static class LevelJson
{
    static readonly JsonSerializerOptions shortKeys = Options(static _ => { });
    static readonly JsonSerializerOptions fullNames = Options(NameByMember);
    static readonly JsonSerializerOptions strict = Options(RefuseUnknownKeys);

    /// <exception cref="JsonException">The text is no level.</exception>
    public static LevelModel Read(string json) => Read(json, shortKeys);

    /// <exception cref="JsonException">The text is no level.</exception>
    public static LevelModel ReadFullNames(string json) => Read(json, fullNames);

    /// <summary>The game's own files: a mistyped key is an error, not a default value.</summary>
    /// <exception cref="JsonException">The text is no level, or has a key that no level has.</exception>
    public static LevelModel ReadStrict(string json) => Read(json, strict);

    public static string Write(LevelModel level) => JsonSerializer.Serialize(level, shortKeys);

    static LevelModel Read(string json, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<LevelModel>(json, options) ?? throw new JsonException("A level is an object, not null.");

    static JsonSerializerOptions Options(Action<JsonTypeInfo> change) => new()
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        TypeInfoResolver = LevelJsonContext.Default.WithAddedModifier(KeepDefaultsForNull).WithAddedModifier(change),
        Converters = { new PlaceConverter(), new TurnConverter() },
    };

    static void KeepDefaultsForNull(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            if (!property.PropertyType.IsValueType && property.Set is { } set)
                property.Set = (o, value) =>
                {
                    if (value is IList list && list.Contains(null)) throw new JsonException($"The list '{property.Name}' has an entry that is null.");
                    if (value != null) set(o, value);
                };
    }

    static void RefuseUnknownKeys(JsonTypeInfo type)
    {
        if (type.Kind == JsonTypeInfoKind.Object) type.UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow;
    }

    static void NameByMember(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            if (property.AttributeProvider is MemberInfo member && type.Type != typeof(Vector2Int)) property.Name = member.Name;
    }

    sealed class PlaceConverter : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var at = Numbers(ref reader);
            return new(at.X, at.Y);
        }

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) => Put(writer, value.X, value.Y, null);
    }

    sealed class TurnConverter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Numbers(ref reader);
        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) => Put(writer, value.X, value.Y, value.Z);
    }

    static Vector3 Numbers(ref Utf8JsonReader reader)
    {
        if (reader.TokenType != JsonTokenType.StartObject) throw new JsonException("""A place is written as {"x":0,"y":0}.""");
        var at = Vector3.Zero;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string? axis = reader.GetString();
            reader.Read();
            if (axis == "x") at.X = reader.GetSingle();
            else if (axis == "y") at.Y = reader.GetSingle();
            else if (axis == "z") at.Z = reader.GetSingle();
            else reader.Skip();
        }
        return at;
    }

    static void Put(Utf8JsonWriter writer, float x, float y, float? z)
    {
        writer.WriteStartObject();
        writer.WriteNumber("x", x);
        writer.WriteNumber("y", y);
        if (z is { } depth) writer.WriteNumber("z", depth);
        writer.WriteEndObject();
    }
}

/// <summary>Readers made at build time: the first level opens without a pause.</summary>
[JsonSerializable(typeof(LevelModel))]
sealed partial class LevelJsonContext : JsonSerializerContext;
