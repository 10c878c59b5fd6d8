using System.Collections.Immutable;

namespace Wemble.Foundation.Serialization;

/// <summary>Turns values into text and back, by an operator of the wanted family.</summary>
public interface ISerializationService
{
    /// <param name="operatorType"><see cref="IJsonSerialization"/>, <see cref="IBinarySerialization"/>, or an operator's own class.</param>
    string? Serialize<T>(Type operatorType, T value);
    T? Deserialize<T>(Type operatorType, string text);
}

public sealed class SerializationService : ISerializationService
{
    static readonly ImmutableArray<ISerializer> serializers = [new JsonSerializer(), new BinarySerializer()];
    static readonly ImmutableArray<IDeserializer> deserializers = [new JsonDeserializer(), new BinaryDeserializer()];

    /// <exception cref="ObjectIsNotSerializable">Its class is not marked with <see cref="SerializableAttribute"/>.</exception>
    public string? Serialize<T>(Type operatorType, T value)
    {
        if (!value!.GetType().IsDefined(typeof(SerializableAttribute), inherit: false)) throw new ObjectIsNotSerializable();
        return serializers.First(operatorType.IsInstanceOfType).Serialize(value);
    }

    public T? Deserialize<T>(Type operatorType, string text) => deserializers.First(operatorType.IsInstanceOfType).Deserialize<T>(text);
}
