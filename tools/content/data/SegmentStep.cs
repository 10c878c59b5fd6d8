using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>A list whose entries name a "segmentId" must have one for every segment, or the players of the others get nothing.</summary>
sealed class SegmentStep : IBuildStep
{
    const string Segments = "data/Segments/Wemble/TotalSegmentConfig.json";

    static readonly JsonDocumentOptions reading = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public void Build(Workshop shop)
    {
        if (!shop.Has(Segments) || Parse(shop.Read(Segments))?["segmentationConfigV2"]?["segmentationDataModels"] is not JsonArray segments) return;
        int[] ids = [.. segments.Select(segment => (int?)segment?["id"] ?? 0)];
        foreach (string file in shop.Files("data", "*.json"))
        {
            string text = shop.Read(file);
            if (!text.Contains("\"segmentId\"", StringComparison.OrdinalIgnoreCase) && !text.Contains("\"si\"", StringComparison.Ordinal)) continue;
            foreach (int id in Missing(Parse(text), ids).Distinct()) shop.Mistake(file, 1, $"a list by segments lacks segment {id}: add an entry with \"segmentId\": {id}");
        }
    }

    /// <summary>What is no JSON has been reported already.</summary>
    static JsonNode? Parse(string text)
    {
        try { return JsonNode.Parse(text, new() { PropertyNameCaseInsensitive = true }, reading); }
        catch (JsonException) { return null; }
    }

    public static IEnumerable<int> Missing(JsonNode? node, int[] ids)
    {
        if (node is JsonObject members) return members.SelectMany(member => Missing(member.Value, ids));
        if (node is not JsonArray list) return [];
        string[] named = [.. list.OfType<JsonObject>().Select(entry => SegmentOf(entry)?.ToString()).OfType<string>()];
        return named.Length == 0 ? list.SelectMany(entry => Missing(entry, ids)) : ids.Where(id => !named.Contains($"{id}"));
    }

    /// <summary>An offer, known by its "ms", has a short name for it.</summary>
    static JsonNode? SegmentOf(JsonObject entry) => entry["segmentId"] ?? (entry.ContainsKey("ms") ? entry["si"] : null);
}
