/*
 * Gives the JSON serializer a converter for each enum type it meets; values and dictionary keys
 * both reach Parse as text, and Parse alone decides what is accepted.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads enum values from JSON, by name or by number. Unlike the usual reader, it refuses numbers that the enum doesn't have.
/// </summary>
sealed class StrictEnums : JsonConverterFactory
{
    /// <summary>
    /// False for a nullable enum, which the serializer unwraps before it asks again for the enum
    /// itself.
    /// </summary>
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Reader<>).MakeGenericType(type))!;

    sealed class Reader<T> : JsonConverter<T> where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            string text = reader.TokenType switch
            {
                JsonTokenType.Number => $"{reader.GetInt32()}",
                JsonTokenType.String => reader.GetString()!,
                _ => "",  // Parse refuses it
            };
            return Parse(text);
        }

        /// <summary>
        /// Keys of a dictionary are strings in JSON, so a number arrives here as "3", which Parse
        /// also takes.
        /// </summary>
        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Parse(reader.GetString()!);

        static T Parse(string text)
        {
            // TryParse alone accepts whatever integer fits the enum's underlying type, so 99 would
            // pass without a member of that value; IsDefined stops it.
            if (Enum.TryParse(text, ignoreCase: true, out T value) && Enum.IsDefined(value)) return value;
            throw new JsonException($"There is no {typeof(T).Name} '{text}'{Spelling.Suggest(text, Enum.GetNames<T>())}");
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            throw new NotSupportedException("Content is read here, never written.");
    }
}
