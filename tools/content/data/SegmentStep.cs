using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// Checks lists that have an entry for each segment of players. Players whose segment is missing would get nothing.
/// </summary>
sealed class SegmentStep : IBuildStep
{
    const string SegmentFile = "data/Segments/Wemble/TotalSegmentConfig.json";
    const string VideoAdverts = "data/Advertise/", StarterPacks = "data/SpecialOffers/Models/StartingPackage/";

    public void Build(BuildContext context)
    {
        const int NoSegment = 0;
        var segments = context.ReadJson(SegmentFile, ignoresCase: true)?["segmentationConfigV2"]?["segmentationDataModels"] as JsonArray;
        if (segments == null) return;
        int[] ids = [.. segments.Select(segment => (int?)segment?["id"] ?? 0)];
        foreach (string file in context.Files("data", "*.json"))
        {
            string segmentIdKey = SegmentIdKeyOf(file);
            bool hasSegments = context.Read(file).Contains($"\"{segmentIdKey}\"", StringComparison.OrdinalIgnoreCase);
            if (!hasSegments) continue;

            // Video adverts also need settings for players who aren't in a segment yet.
            bool isForVideoAdverts = file.StartsWith(VideoAdverts, StringComparison.Ordinal);
            int[] neededIds = isForVideoAdverts ? [.. ids, NoSegment] : ids;
            foreach (int id in FindMissingSegments(context.ReadJson(file, ignoresCase: true), neededIds, segmentIdKey).Distinct())
                context.AddMistake(file, 1, $"a list by segments lacks segment {id}: add an entry with \"{segmentIdKey}\": {id}");
        }
    }

    /// <returns>The JSON key of the segment's ID in the lists of this file.</returns>
    static string SegmentIdKeyOf(string file)
    {
        if (file.StartsWith(VideoAdverts, StringComparison.Ordinal)) return "id";
        if (file.StartsWith(StarterPacks, StringComparison.Ordinal)) return "si";
        return "segmentId";
    }

    /// <summary>Finds all lists whose entries name a segment, and returns the segments that are missing in them.</summary>
    public static IEnumerable<int> FindMissingSegments(JsonNode? node, int[] neededIds, string segmentIdKey = "segmentId")
    {
        if (node is JsonObject members) return members.SelectMany(member => FindMissingSegments(member.Value, neededIds, segmentIdKey));
        if (node is not JsonArray list) return [];
        string[] namedSegments = [.. list.OfType<JsonObject>().Select(entry => entry[segmentIdKey]?.ToString()).OfType<string>()];
        if (namedSegments.Length == 0) return list.SelectMany(entry => FindMissingSegments(entry, neededIds, segmentIdKey));
        return neededIds.Where(id => !namedSegments.Contains($"{id}"));
    }
}
