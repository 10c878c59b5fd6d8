using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Wemble.Host;

/// <summary>Minutes, hours or days, or a list of them, that are added to a date. A text with more than a calendar can hold does not fit.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class DurationAttribute : Attribute
{
    // Even as days, and to both sides of today.
    const int Most = 600_000;

    internal static void CheckAfterReading(JsonTypeInfo type)
    {
        var durations = type.Properties.Where(member => member.AttributeProvider?.IsDefined(typeof(DurationAttribute), inherit: false) == true).ToList();
        if (durations.Count == 0) return;
        type.OnDeserialized += read =>
        {
            if (durations.Find(member => IsTooLong(member.Get!(read))) is { } wrong) throw new JsonException($"'{wrong.Name}' is too long.");
        };
    }

    static bool IsTooLong(object? value) => value switch
    {
        int count => count is < -Most or > Most,
        float count => Math.Abs(count) > Most,
        IEnumerable list => list.Cast<object>().Any(IsTooLong),
        _ => false,
    };
}
