using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Wemble.Host;

/// <summary>
/// Marks a number of minutes, hours or days, or a list of them, that the game adds to a date. <see cref="StoredJson"/> refuses a text in
/// which such a number is so large that the date would be out of range.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class DurationAttribute : Attribute
{
    /// <summary>Small enough for a valid date even if the number means days, before or after today.</summary>
    const int Max = 600_000;

    /// <summary>
    /// Called once for each type. From then on, reading an object of this type fails if one of its durations is too long to be added to a
    /// date.
    /// </summary>
    internal static void CheckAfterReading(JsonTypeInfo type)
    {
        // The members with this attribute.
        var durations = type.Properties
            .Where(member => member.AttributeProvider?.IsDefined(typeof(DurationAttribute), inherit: false) == true)
            .ToList();
        if (durations.Count == 0) return;
        type.OnDeserialized += result =>
        {
            var tooLong = durations.Find(member => IsTooLong(member.Get!(result)));
            if (tooLong != null) throw new JsonException($"'{tooLong.Name}' is too long.");
        };
    }

    static bool IsTooLong(object? value) => value switch
    {
        int count => count is < -Max or > Max,
        float count => Math.Abs(count) > Max,
        IEnumerable list => list.Cast<object>().Any(IsTooLong),
        _ => false,
    };
}
