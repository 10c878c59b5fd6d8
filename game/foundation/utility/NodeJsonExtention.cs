using System.Globalization;
using System.Text.Json.Nodes;

namespace Tavrin.Base.Utility;

/// <summary>Reads the members of a JSON object. If a member is missing, that is logged, and the default value is returned.</summary>
public static class NodeJsonExtention
{
    const string MissingValue = "-1";

    static JsonNode? Find(JsonNode? node, string field)
    {
        var member = (node as JsonObject)?[field];
        if (member == null) Run.Current.Note($"{field} couldnt find!");
        return member;
    }

    /// <summary>Returns the text "-1" if the member is missing.</summary>
    public static JsonNode Get(this JsonNode node, string field) => Find(node, field) ?? JsonValue.Create(MissingValue);

    public static string GetString(this JsonNode? node, string field, string otherwise) => Find(node, field)?.ToString() ?? otherwise;
    public static double GetDouble(this JsonNode node, string field, double otherwise) => Read(node, field, otherwise);
    public static int GetInt(this JsonNode node, string field, int otherwise) => Read(node, field, otherwise);
    public static long GetLong(this JsonNode node, string field, long otherwise) => Read(node, field, otherwise);
    public static float GetFloat(this JsonNode node, string field, float otherwise) => Read(node, field, otherwise);
    public static bool GetBoolean(this JsonNode node, string field, bool otherwise) =>
        Find(node, field) is { } member ? bool.Parse(member.ToString()) : otherwise;

    /// <summary>Reads a number. It may also be written as text, with quotes.</summary>
    static T Read<T>(JsonNode node, string field, T otherwise) where T : IParsable<T> =>
        Find(node, field) is { } member ? T.Parse(member.ToString(), CultureInfo.InvariantCulture) : otherwise;

    public static JsonArray? GetJsonArray(this JsonNode node, string field, JsonArray? otherwise) =>
        Find(node, field)?.AsArray() ?? otherwise;
    public static JsonNode? GetJsonNode(this JsonNode node, string field, JsonNode? otherwise) => Find(node, field) ?? otherwise;

    public static DateTime GetDateTime(this JsonNode node, string field, DateTime otherwise)
    {
        if (Find(node, field) is not { } member) return otherwise;
        if (DateTime.TryParse(member.ToString(), CultureInfo.CurrentCulture, out var date)) return date;
        Run.Current.Note($"{field} it is not date format!");
        return otherwise;
    }
}
