using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.Host;

/// <summary>
/// A dictionary from type to value, written under the tags that the value's interface lists with <see cref="JsonDerivedTypeAttribute"/>.
/// That list is closed: any other tag in a stored text is passed over.
/// </summary>
sealed class TypeKeyedConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>) && type.GenericTypeArguments[0] == typeof(Type);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type.GenericTypeArguments[1]))!;

    sealed class Of<T> : JsonConverter<Dictionary<Type, T>>
    {
        readonly Dictionary<Type, string> tags =
            typeof(T).GetCustomAttributes<JsonDerivedTypeAttribute>().ToDictionary(a => a.DerivedType, a => $"{a.TypeDiscriminator}");

        public override void Write(Utf8JsonWriter writer, Dictionary<Type, T> values, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            foreach (var (type, value) in values)
            {
                writer.WritePropertyName(tags.GetValueOrDefault(type) ?? throw new NotSupportedException($"{typeof(T).Name} has no tag for {type.Name}."));
                JsonSerializer.Serialize(writer, value, type, options);
            }
            writer.WriteEndObject();
        }

        public override Dictionary<Type, T> Read(ref Utf8JsonReader reader, Type _, JsonSerializerOptions options)
        {
            var stored = JsonElement.ParseValue(ref reader);
            if (stored.ValueKind != JsonValueKind.Object) throw new JsonException("Values by type are an object.");
            var values = new Dictionary<Type, T>();
            foreach (var (type, tag) in tags)
                if (stored.TryGetProperty(tag, out var member) && member.Deserialize(type, options) is T value) values[type] = value;
            return values;
        }
    }
}
