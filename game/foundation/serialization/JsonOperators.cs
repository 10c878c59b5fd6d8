namespace Wemble.Foundation.Serialization;

/// <summary>Without nulls: what is missing keeps its default when it is read.</summary>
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
