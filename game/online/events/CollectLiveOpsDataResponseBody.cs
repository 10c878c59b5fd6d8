using System.Text.Json.Serialization;

namespace Wemble.Online;

/// <summary>The server's reply with the dates and settings of a timed event. A long list comes in several pages.</summary>
public sealed class CollectLiveOpsDataResponseBody
{
    public sealed record PaginationLink(
        [property: JsonPropertyName("next")] string? NextPageUrl,
        [property: JsonPropertyName("previous")] string? PreviousPageUrl);

    [JsonPropertyName("links")] public PaginationLink? Link;
    [JsonPropertyName("count")] public int Count;
    [JsonPropertyName("total_pages")] public int TotalPages;
    [JsonPropertyName("results")] public List<LiveOpsData> LiveOpsData = [];
}
