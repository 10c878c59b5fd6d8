using System.Collections.Frozen;
using System.Numerics;
using System.Text;
using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>
/// Writes lists and objects as Base64 text: the name of the type, a space, and the JSON. Only the types in this list can be read, so a
/// manipulated save can't create other objects. SAVE: don't change the names.
/// </summary>
static class StoredShapes
{
    static readonly FrozenDictionary<Type, string> names = new Dictionary<Type, string>
    {
        [typeof(string)] = "text", [typeof(bool)] = "bool", [typeof(int)] = "int", [typeof(long)] = "long", [typeof(float)] = "float",
        [typeof(double)] = "double", [typeof(DateTime)] = "date", [typeof(DateTimeOffset)] = "moment", [typeof(TimeSpan)] = "span",
        [typeof(Vector3)] = "vector", [typeof(Quaternion)] = "rotation",
        [typeof(List<>)] = "list", [typeof(GameData<,>)] = "data",
    }.ToFrozenDictionary();

    static readonly JsonSerializerOptions jsonOptions = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    public static string Write<T>(T value)
    {
        string text = $"{NameOf(typeof(T))} {JsonSerializer.Serialize(value, jsonOptions)}";
        return Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
    }

    public static T Read<T>(string base64)
    {
        string text = Encoding.UTF8.GetString(Convert.FromBase64String(base64));
        string name = NameOf(typeof(T));
        if (!text.StartsWith($"{name} ", StringComparison.Ordinal)) throw new FormatException($"The stored value is no {name}.");
        return JsonSerializer.Deserialize<T>(text.AsSpan(name.Length + 1), jsonOptions)!;
    }

    /// <summary>The stored name of a type, for example "list&lt;int&gt;".</summary>
    static string NameOf(Type type)
    {
        var key = type.IsGenericType ? type.GetGenericTypeDefinition() : type;
        if (!names.TryGetValue(key, out string? name))
            throw new NotSupportedException($"{type.Name} is no stored shape. Add it to the list in {nameof(StoredShapes)}.");
        if (!type.IsGenericType) return name;
        return $"{name}<{string.Join(",", type.GetGenericArguments().Select(NameOf))}>";
    }
}
