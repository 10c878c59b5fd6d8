using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.ContentBuilder;

/// <summary>Reads the members of enumerations by name or number, and refuses numbers that none of them has.</summary>
sealed class StrictEnums : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) => (JsonConverter)Activator.CreateInstance(typeof(Reader<>).MakeGenericType(type))!;

    sealed class Reader<T> : JsonConverter<T> where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Known(reader.TokenType switch { JsonTokenType.Number => $"{reader.GetInt32()}", JsonTokenType.String => reader.GetString()!, _ => "" });

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Known(reader.GetString()!);

        static T Known(string word) => Enum.TryParse(word, ignoreCase: true, out T value) && Enum.IsDefined(value) ? value
            : throw new JsonException($"There is no {typeof(T).Name} '{word}'{Spelling.Suggest(word, Enum.GetNames<T>())}");

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException("Content is read here, never written.");
    }
}
