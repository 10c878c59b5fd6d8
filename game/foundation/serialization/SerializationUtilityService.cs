using System.Collections.Immutable;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.Foundation.Serialization;

/// <summary>
/// A simple record that is stored instead of a value of a library type, such as a vector. SAVE: don't change the names of the two types.
/// </summary>
[JsonDerivedType(typeof(Vector3SerializableForm), "vector"), JsonDerivedType(typeof(QuaternionSerializableForm), "rotation")]
public interface ISerializableForm;

[Serializable]
public sealed record Vector3SerializableForm(float x, float y, float z) : ISerializableForm;

[Serializable]
public sealed record QuaternionSerializableForm(float x, float y, float z, float w) : ISerializableForm;

/// <summary>The common base of all <see cref="ISerializableFormConverter{T}"/>.</summary>
public interface ISerializableFormConverter;

/// <summary>Converts values of one type to their <see cref="ISerializableForm"/> and back.</summary>
public interface ISerializableFormConverter<T> : ISerializableFormConverter
{
    ISerializableForm ConvertToSerializableForm(T value);

    /// <summary>Returns a value of zeros if the form is null or belongs to another type.</summary>
    T ConvertToOriginalForm(ISerializableForm? form);
}

public sealed class Vector3Utility : ISerializableFormConverter<Vector3>
{
    public ISerializableForm ConvertToSerializableForm(Vector3 v) => new Vector3SerializableForm(v.X, v.Y, v.Z);
    public Vector3 ConvertToOriginalForm(ISerializableForm? form) => form is Vector3SerializableForm f ? new(f.x, f.y, f.z) : default;
}

public sealed class QuaternionUtility : ISerializableFormConverter<Quaternion>
{
    public ISerializableForm ConvertToSerializableForm(Quaternion q) => new QuaternionSerializableForm(q.X, q.Y, q.Z, q.W);
    public Quaternion ConvertToOriginalForm(ISerializableForm? form) =>
        form is QuaternionSerializableForm f ? new(f.x, f.y, f.z, f.w) : default;
}

/// <summary>Converts positions and rotations of the map's elements to their <see cref="ISerializableForm"/> and back.</summary>
public interface ISerializationUtilityService : IService
{
    ISerializableForm ConvertToSerializableForm<T>(T value);
    T ConvertToOriginalForm<T>(ISerializableForm? form);
}

public sealed class SerializationUtilityService : ISerializationUtilityService
{
    static readonly ImmutableArray<ISerializableFormConverter> converters = [new Vector3Utility(), new QuaternionUtility()];

    public ISerializableForm ConvertToSerializableForm<T>(T value) => ConverterFor<T>().ConvertToSerializableForm(value);
    public T ConvertToOriginalForm<T>(ISerializableForm? form) => ConverterFor<T>().ConvertToOriginalForm(form);

    static ISerializableFormConverter<T> ConverterFor<T>()
    {
        foreach (var converter in converters)
        {
            if (converter is ISerializableFormConverter<T> found) return found;
        }
        throw new InvalidOperationException($"There is no serializable form of {typeof(T).Name}.");
    }
}

/// <summary>A JSON converter for members whose value is stored as its <see cref="ISerializableForm"/>.</summary>
public sealed class StoredAsFormConverter<T> : JsonConverter<T>
{
    static readonly SerializationUtilityService forms = new();

    public override T Read(ref Utf8JsonReader reader, Type _, JsonSerializerOptions options) =>
        forms.ConvertToOriginalForm<T>(System.Text.Json.JsonSerializer.Deserialize<ISerializableForm>(ref reader, options));

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        System.Text.Json.JsonSerializer.Serialize(writer, forms.ConvertToSerializableForm(value), options);
}
