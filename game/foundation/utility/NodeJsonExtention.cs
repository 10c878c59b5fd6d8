/*
 * Looks up members of a JSON object by name and converts them to the type that the caller wants.
 * Each getter goes through Find, which logs a missing member, and then falls back to the caller's
 * default, or to "-1" in Get. A member that exists but can't be converted makes the number,
 * boolean and array getters throw, whereas GetDateTime logs it and returns the default.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Tavrin.Base.Utility;

/// <summary>Reads the members of a JSON object. If a member is missing, that is logged, and the default value is returned.</summary>
public static class NodeJsonExtention
{
    const string MissingValue = "-1";

    /// <summary>
    /// Gives null alike when the node is null or not an object, when the member is absent, and when
    /// its value is a JSON null.
    /// </summary>
    static JsonNode? Find(JsonNode? node, string field)
    {
        var member = (node as JsonObject)?[field];
        if (member == null) Run.Current.Note($"{field} couldnt find!");
        return member;
    }

    /// <summary>Reads a number. It may also be written as text, with quotes.</summary>
    static T Read<T>(JsonNode node, string field, T defaultValue) where T : IParsable<T> =>
        Find(node, field) is { } member ? T.Parse(member.ToString(), CultureInfo.InvariantCulture) : defaultValue;

    /// <summary>Returns the text "-1" if the member is missing.</summary>
    public static JsonNode Get(this JsonNode node, string field) => Find(node, field) ?? JsonValue.Create(MissingValue);

    public static string GetString(this JsonNode? node, string field, string defaultValue) => Find(node, field)?.ToString() ?? defaultValue;
    public static double GetDouble(this JsonNode node, string field, double defaultValue) => Read(node, field, defaultValue);
    /// <summary>
    /// A member such as 2.5 throws a FormatException here, because T.Parse for int accepts no
    /// fraction.
    /// </summary>
    public static int GetInt(this JsonNode node, string field, int defaultValue) => Read(node, field, defaultValue);
    public static long GetLong(this JsonNode node, string field, long defaultValue) => Read(node, field, defaultValue);
    public static float GetFloat(this JsonNode node, string field, float defaultValue) => Read(node, field, defaultValue);
    public static bool GetBoolean(this JsonNode node, string field, bool defaultValue) =>
        Find(node, field) is { } member ? bool.Parse(member.ToString()) : defaultValue;

    public static JsonArray? GetJsonArray(this JsonNode node, string field, JsonArray? defaultValue) =>
        Find(node, field)?.AsArray() ?? defaultValue;
    public static JsonNode? GetJsonNode(this JsonNode node, string field, JsonNode? defaultValue) => Find(node, field) ?? defaultValue;

    public static DateTime GetDateTime(this JsonNode node, string field, DateTime defaultValue)
    {
        if (Find(node, field) is not { } member) return defaultValue;
        // Unlike the numbers, dates are read by the current culture, which decides the order of
        // day and month.
        if (DateTime.TryParse(member.ToString(), CultureInfo.CurrentCulture, out var date)) return date;
        Run.Current.Note($"{field} it is not date format!");
        return defaultValue;
    }
}
