using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.Foundation;

/// <summary>
/// A moment in JSON. One without an offset is the player's local time, not the machine's. "Never" is the year 1 without an
/// offset: east of Greenwich that would lie before the first moment there is.
/// </summary>
public sealed class MomentConverter : JsonConverter<DateTimeOffset>
{
    public override DateTimeOffset Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.GetString()?.StartsWith("0001-", StringComparison.Ordinal) == true) return DateTimeOffset.MinValue;
        var plain = reader.GetDateTime();
        return plain.Kind == DateTimeKind.Unspecified ? LocalTime.At(plain) : reader.GetDateTimeOffset();
    }

    public override void Write(Utf8JsonWriter writer, DateTimeOffset value, JsonSerializerOptions options)
    {
        if (value == DateTimeOffset.MinValue) writer.WriteStringValue(DateTime.MinValue);
        else writer.WriteStringValue(value);
    }
}
