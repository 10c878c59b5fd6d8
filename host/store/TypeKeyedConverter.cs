using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.Host;

/// <summary>
/// Reads and writes dictionaries whose keys are types. In JSON, a tag stands for each type. The tags are listed at the interface of the
/// values, with <see cref="JsonDerivedTypeAttribute"/>. Other tags in a text are ignored, so a text can't choose any other type.
/// </summary>
sealed class TypeKeyedConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>) && type.GenericTypeArguments[0] == typeof(Type);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options)
    {
        var valueType = type.GenericTypeArguments[1];
        return (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(valueType))!;
    }

    sealed class Converter<T> : JsonConverter<Dictionary<Type, T>>
    {
        readonly Dictionary<Type, string> tags = typeof(T).GetCustomAttributes<JsonDerivedTypeAttribute>()
            .ToDictionary(attribute => attribute.DerivedType, attribute => $"{attribute.TypeDiscriminator}");

        public override void Write(Utf8JsonWriter writer, Dictionary<Type, T> values, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            foreach (var (type, value) in values)
            {
                string? tag = tags.GetValueOrDefault(type);
                if (tag == null) throw new NotSupportedException($"{typeof(T).Name} has no tag for {type.Name}.");
                writer.WritePropertyName(tag);
                JsonSerializer.Serialize(writer, value, type, options);
            }
            writer.WriteEndObject();
        }

        /// <summary>Reads a JSON object in which each member is named by the tag of its type. Unknown tags are skipped.</summary>
        public override Dictionary<Type, T> Read(ref Utf8JsonReader reader, Type _, JsonSerializerOptions options)
        {
            var stored = JsonElement.ParseValue(ref reader);
            bool isObject = stored.ValueKind == JsonValueKind.Object;
            if (!isObject) throw new JsonException("Values by type are an object.");
            var values = new Dictionary<Type, T>();
            foreach (var (type, tag) in tags)
            {
                if (!stored.TryGetProperty(tag, out var member)) continue;
                if (member.Deserialize(type, options) is T value) values[type] = value;
            }
            return values;
        }
    }
}
