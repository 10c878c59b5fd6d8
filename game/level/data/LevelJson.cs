using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Wemble.Level;

/// <summary>
/// Reads and writes levels as JSON. Level files, servers and caches use short keys. Level editors use the full names of the members.
/// Unknown keys are ignored, and missing or null values keep their defaults, so that older versions of the game can read newer levels.
/// </summary>
public static class LevelJson
{
    static readonly JsonSerializerOptions shortKeys = MakeOptions(static _ => { });
    static readonly JsonSerializerOptions fullNames = MakeOptions(UseMemberNames);
    static readonly JsonSerializerOptions strict = MakeOptions(RefuseUnknownKeys);

    /// <exception cref="JsonException">The text isn't a level.</exception>
    public static LevelModel Read(string json) => Read(json, shortKeys);

    /// <exception cref="JsonException">The text isn't a level.</exception>
    public static LevelModel ReadFullNames(string json) => Read(json, fullNames);

    /// <summary>Reads one of the game's own level files. Here an unknown key is an error, because it is probably mistyped.</summary>
    /// <exception cref="JsonException">The text isn't a level, or has an unknown key.</exception>
    public static LevelModel ReadStrict(string json) => Read(json, strict);

    public static string Write(LevelModel level) => JsonSerializer.Serialize(level, shortKeys);

    static LevelModel Read(string json, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<LevelModel>(json, options) ?? throw new JsonException("A level is an object, not null.");

    static JsonSerializerOptions MakeOptions(Action<JsonTypeInfo> change) => new()
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        TypeInfoResolver = LevelJsonContext.Default.WithAddedModifier(KeepDefaultsForNull).WithAddedModifier(change),
        Converters = { new Vector2Converter(), new Vector3Converter() },
    };

    /// <summary>Ignores null for members that hold objects, so that they keep their defaults. Refuses lists that contain null.</summary>
    static void KeepDefaultsForNull(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            var setValue = property.Set;
            if (setValue == null || property.PropertyType.IsValueType) continue;
            property.Set = (target, value) =>
            {
                if (value is IList list && list.Contains(null))
                    throw new JsonException($"The list '{property.Name}' has an entry that is null.");
                if (value != null) setValue(target, value);
            };
        }
    }

    static void RefuseUnknownKeys(JsonTypeInfo type)
    {
        if (type.Kind == JsonTypeInfoKind.Object) type.UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow;
    }

    static void UseMemberNames(JsonTypeInfo type)
    {
        if (type.Type == typeof(Vector2Int)) return;  // its keys are x and y in both forms
        foreach (var property in type.Properties)
            if (property.AttributeProvider is MemberInfo member) property.Name = member.Name;
    }

    sealed class Vector2Converter : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var vector = ReadVector(ref reader);
            return new(vector.X, vector.Y);
        }

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) =>
            WriteVector(writer, value.X, value.Y, z: null);
    }

    sealed class Vector3Converter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => ReadVector(ref reader);

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) =>
            WriteVector(writer, value.X, value.Y, value.Z);
    }

    static Vector3 ReadVector(ref Utf8JsonReader reader)
    {
        if (reader.TokenType != JsonTokenType.StartObject) throw new JsonException("""A place is written as {"x":0,"y":0}.""");
        var vector = Vector3.Zero;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string? key = reader.GetString();
            reader.Read();
            if (key == "x") vector.X = reader.GetSingle();
            else if (key == "y") vector.Y = reader.GetSingle();
            else if (key == "z") vector.Z = reader.GetSingle();
            else reader.Skip();
        }
        return vector;
    }

    static void WriteVector(Utf8JsonWriter writer, float x, float y, float? z)
    {
        writer.WriteStartObject();
        writer.WriteNumber("x", x);
        writer.WriteNumber("y", y);
        if (z != null) writer.WriteNumber("z", z.Value);
        writer.WriteEndObject();
    }
}

/// <summary>Lets the compiler generate the code that reads levels. Without it, the first level would open with a short pause.</summary>
[JsonSerializable(typeof(LevelModel))]
sealed partial class LevelJsonContext : JsonSerializerContext;
