using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>Lives that wait in the inbox, one for each donor.</summary>
public sealed record Donation
{
    [JsonPropertyName("bucket_id")] public string ID { get; init; } = "";
    [JsonPropertyName("donors")] public IReadOnlyList<User> Donors { get; init => field = [.. value.OfType<User>()]; } = [];
    [JsonPropertyName("last_user_name")] public string LastDonorName { get; init; } = "";
}
