using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>A list whose entries name a "segmentId" must have one for every segment, or the players of the others get nothing.</summary>
sealed class SegmentStep : IBuildStep
{
    const string Segments = "data/Segments/Wemble/TotalSegmentConfig.json";

    /// <summary>The films' placements call it "id", and also serve who is in no segment yet.</summary>
    const string Placements = "data/Advertise/", StarterPacks = "data/SpecialOffers/Models/StartingPackage/";

    public void Build(BuildContext context)
    {
        if (context.Data(Segments, ignoresCase: true)?["segmentationConfigV2"]?["segmentationDataModels"] is not JsonArray segments) return;
        int[] ids = [.. segments.Select(segment => (int?)segment?["id"] ?? 0)];
        foreach (string file in context.Files("data", "*.json"))
        {
            string key = KeyOf(file);
            if (!context.Read(file).Contains($"\"{key}\"", StringComparison.OrdinalIgnoreCase)) continue;
            foreach (int id in Missing(context.Data(file, ignoresCase: true), [.. key == "id" ? ids.Append(0) : ids], key).Distinct())
                context.AddMistake(file, 1, $"a list by segments lacks segment {id}: add an entry with \"{key}\": {id}");
        }
    }

    static string KeyOf(string file) =>
        file.StartsWith(Placements, StringComparison.Ordinal) ? "id" : file.StartsWith(StarterPacks, StringComparison.Ordinal) ? "si" : "segmentId";

    public static IEnumerable<int> Missing(JsonNode? node, int[] ids, string key = "segmentId")
    {
        if (node is JsonObject members) return members.SelectMany(member => Missing(member.Value, ids, key));
        if (node is not JsonArray list) return [];
        string[] named = [.. list.OfType<JsonObject>().Select(entry => entry[key]?.ToString()).OfType<string>()];
        return named.Length == 0 ? list.SelectMany(entry => Missing(entry, ids, key)) : ids.Where(id => !named.Contains($"{id}"));
    }
}
