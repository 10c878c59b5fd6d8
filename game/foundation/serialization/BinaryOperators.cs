using System.Text;

namespace Wemble.Foundation.Serialization;

/// <summary>
/// Compact text for stores, without errors: what fails is null. The bytes hold values alone, no names of classes, so that a stored
/// text can only become what the reader asks for.
/// </summary>
public sealed class BinarySerializer : ISerializer, IBinarySerialization
{
    public string? Serialize<T>(T value)
    {
        try { return Convert.ToBase64String(Encoding.UTF8.GetBytes(StoredJson.Write(value))); }
        catch (Exception e) when (e is ArgumentException or NotSupportedException or System.Text.Json.JsonException) { return null; }
    }
}

public sealed class BinaryDeserializer : IDeserializer, IBinarySerialization
{
    public T? Deserialize<T>(string text)
    {
        try { return StoredJson.Read<T>(Encoding.UTF8.GetString(Convert.FromBase64String(text))); }
        catch (Exception e) when (e is ArgumentException or FormatException or NotSupportedException or System.Text.Json.JsonException) { return default; }
    }
}
