namespace Wemble.Foundation.Serialization;

/// <summary>Writes a value as JSON. Null members are left out: when the JSON is read, they get the defaults of their class.</summary>
public sealed class JsonSerializer : ISerializer, IJsonSerialization
{
    public string? Serialize<T>(T value)
    {
        try { return StoredJson.Write(value); }
        catch (Exception e) when (e is NotSupportedException or System.Text.Json.JsonException) { throw new SerializeFailed(e); }
    }
}

public sealed class JsonDeserializer : IDeserializer, IJsonSerialization
{
    public T? Deserialize<T>(string text)
    {
        try { return StoredJson.Read<T>(text); }
        catch (Exception e) when (e is NotSupportedException or System.Text.Json.JsonException) { throw new DeserializeFailed(e); }
    }
}
