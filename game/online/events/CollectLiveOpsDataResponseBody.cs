using System.Text.Json.Serialization;

namespace Wemble.Online;

/// <summary>One page of an event's occurrences.</summary>
public sealed class CollectLiveOpsDataResponseBody
{
    public sealed record PaginationLink([property: JsonPropertyName("next")] string? NextPageUrl, [property: JsonPropertyName("previous")] string? PreviousPageUrl);

    [JsonPropertyName("links")] public PaginationLink? Link;
    [JsonPropertyName("count")] public int Count;
    [JsonPropertyName("total_pages")] public int TotalPages;
    [JsonPropertyName("results")] public List<LiveOpsData> LiveOpsData = [];
}
