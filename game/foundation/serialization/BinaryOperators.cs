using System.Text;

namespace Wemble.Foundation.Serialization;

/// <summary>
/// Writes a value as JSON in Base64. Returns null instead of throwing an exception. The text contains no class names, so a manipulated text
/// can't create objects of other classes when it is read.
/// </summary>
public sealed class BinarySerializer : ISerializer, IBinarySerialization
{
    public string? Serialize<T>(T value)
    {
        try { return Convert.ToBase64String(Encoding.UTF8.GetBytes(StoredJson.Write(value))); }
        catch (Exception e) when (e is ArgumentException or NotSupportedException or System.Text.Json.JsonException) { return null; }
    }
}

/// <summary>Reads what <see cref="BinarySerializer"/> has written. Returns the default value if the text can't be read.</summary>
public sealed class BinaryDeserializer : IDeserializer, IBinarySerialization
{
    public T? Deserialize<T>(string text)
    {
        try { return StoredJson.Read<T>(Encoding.UTF8.GetString(Convert.FromBase64String(text))); }
        catch (Exception e) when (e is ArgumentException or FormatException or NotSupportedException or System.Text.Json.JsonException)
        {
            return default;
        }
    }
}
