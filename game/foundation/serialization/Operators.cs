namespace Wemble.Foundation.Serialization;

public interface ISerializer
{
    string? Serialize<T>(T value);
}

public interface IDeserializer
{
    T? Deserialize<T>(string text);
}

/// <summary>A family of operators.</summary>
public interface ISerialization;
public interface IJsonSerialization : ISerialization;
public interface IBinarySerialization : ISerialization;
