using System.Collections.Frozen;
using System.Numerics;
using System.Text;
using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>
/// Lists and objects as Base64 text: the name of their shape, a blank, their JSON. The shapes are a closed list, so a stored text
/// can never make anything else come to life. SAVE: the names.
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

    static readonly JsonSerializerOptions json = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    public static string Write<T>(T value) => Convert.ToBase64String(Encoding.UTF8.GetBytes($"{NameOf(typeof(T))} {JsonSerializer.Serialize(value, json)}"));

    public static T Read<T>(string text)
    {
        string open = Encoding.UTF8.GetString(Convert.FromBase64String(text)), name = NameOf(typeof(T));
        if (!open.StartsWith($"{name} ", StringComparison.Ordinal)) throw new FormatException($"The stored value is no {name}.");
        return JsonSerializer.Deserialize<T>(open.AsSpan(name.Length + 1), json)!;
    }

    static string NameOf(Type type)
    {
        var key = type.IsGenericType ? type.GetGenericTypeDefinition() : type;
        if (!names.TryGetValue(key, out string? name)) throw new NotSupportedException($"{type.Name} is no stored shape. Add it to the list in {nameof(StoredShapes)}.");
        return type.IsGenericType ? $"{name}<{string.Join(",", type.GetGenericArguments().Select(NameOf))}>" : name;
    }
}
