using System.Globalization;
using System.Text.Json.Nodes;

namespace Tavrin.Base.Utility;

/// <summary>Members of a JSON object, with a value for those that are missing.</summary>
public static class NodeJsonExtention
{
    const string Nothing = "-1";

    static JsonNode? Find(JsonNode? node, string field)
    {
        if (node is JsonObject o && o[field] is { } member) return member;
        Run.Current.Note($"{field} couldnt find!");
        return null;
    }

    public static JsonNode Get(this JsonNode node, string field) => Find(node, field) ?? JsonValue.Create(Nothing);

    public static string GetString(this JsonNode? node, string field, string otherwise) => Find(node, field)?.ToString() ?? otherwise;
    public static double GetDouble(this JsonNode node, string field, double otherwise) => Read(node, field, otherwise);
    public static int GetInt(this JsonNode node, string field, int otherwise) => Read(node, field, otherwise);
    public static long GetLong(this JsonNode node, string field, long otherwise) => Read(node, field, otherwise);
    public static float GetFloat(this JsonNode node, string field, float otherwise) => Read(node, field, otherwise);
    public static bool GetBoolean(this JsonNode node, string field, bool otherwise) => Find(node, field) is { } member ? bool.Parse(member.ToString()) : otherwise;

    /// <summary>Numbers may also stand there as text.</summary>
    static T Read<T>(JsonNode node, string field, T otherwise) where T : IParsable<T> =>
        Find(node, field) is { } member ? T.Parse(member.ToString(), CultureInfo.InvariantCulture) : otherwise;

    public static JsonArray? GetJsonArray(this JsonNode node, string field, JsonArray? otherwise) => Find(node, field)?.AsArray() ?? otherwise;
    public static JsonNode? GetJsonNode(this JsonNode node, string field, JsonNode? otherwise) => Find(node, field) ?? otherwise;

    public static DateTime GetDateTime(this JsonNode node, string field, DateTime otherwise)
    {
        if (Find(node, field) is not { } member) return otherwise;
        if (DateTime.TryParse(member.ToString(), CultureInfo.CurrentCulture, out var date)) return date;
        Run.Current.Note($"{field} it is not date format!");
        return otherwise;
    }
}
