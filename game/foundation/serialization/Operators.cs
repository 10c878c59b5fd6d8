namespace Wemble.Foundation.Serialization;

public interface ISerializer
{
    string? Serialize<T>(T value);
}

public interface IDeserializer
{
    T? Deserialize<T>(string text);
}

/// <summary>
/// Marks serializers and deserializers of one format, so that <see cref="ISerializationService"/> finds them by the format.
/// </summary>
public interface ISerialization;
public interface IJsonSerialization : ISerialization;
public interface IBinarySerialization : ISerialization;
