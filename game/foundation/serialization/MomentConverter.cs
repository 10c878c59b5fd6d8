using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.Foundation;

/// <summary>
/// Reads and writes a <see cref="DateTimeOffset"/> in JSON. A time without an offset is the player's local time. The minimum value means
/// "never" and is written without an offset: in time zones east of Greenwich, adding the offset would give a time before the minimum.
/// </summary>
public sealed class MomentConverter : JsonConverter<DateTimeOffset>
{
    public override DateTimeOffset Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        bool isNever = reader.GetString()?.StartsWith("0001-", StringComparison.Ordinal) == true;
        if (isNever) return DateTimeOffset.MinValue;
        var time = reader.GetDateTime();
        bool hasOffset = time.Kind != DateTimeKind.Unspecified;
        return hasOffset ? reader.GetDateTimeOffset() : LocalTime.At(time);
    }

    public override void Write(Utf8JsonWriter writer, DateTimeOffset value, JsonSerializerOptions options)
    {
        if (value == DateTimeOffset.MinValue) writer.WriteStringValue(DateTime.MinValue);
        else writer.WriteStringValue(value);
    }
}
