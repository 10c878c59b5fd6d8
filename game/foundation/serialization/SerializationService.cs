using System.Collections.Immutable;

namespace Wemble.Foundation.Serialization;

/// <summary>Writes values as text and reads them again, in one of several formats.</summary>
public interface ISerializationService
{
    /// <param name="operatorType">
    /// The format: <see cref="IJsonSerialization"/> or <see cref="IBinarySerialization"/>. The class of a serializer works too.
    /// </param>
    string? Serialize<T>(Type operatorType, T value);
    T? Deserialize<T>(Type operatorType, string text);
}

public sealed class SerializationService : ISerializationService
{
    static readonly ImmutableArray<ISerializer> serializers = [new JsonSerializer(), new BinarySerializer()];
    static readonly ImmutableArray<IDeserializer> deserializers = [new JsonDeserializer(), new BinaryDeserializer()];

    /// <exception cref="ObjectIsNotSerializable">The class of the value doesn't have the <see cref="SerializableAttribute"/>.</exception>
    public string? Serialize<T>(Type operatorType, T value)
    {
        bool isSerializable = value!.GetType().IsDefined(typeof(SerializableAttribute), inherit: false);
        if (!isSerializable) throw new ObjectIsNotSerializable();
        return serializers.First(operatorType.IsInstanceOfType).Serialize(value);
    }

    public T? Deserialize<T>(Type operatorType, string text) => deserializers.First(operatorType.IsInstanceOfType).Deserialize<T>(text);
}
