using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>
/// Hearts that teammates have given to the player and that the player can collect in the inbox. Each donor has given one.
/// </summary>
public sealed record Donation
{
    [JsonPropertyName("bucket_id")] public string ID { get; init; } = "";
    [JsonPropertyName("donors")] public IReadOnlyList<User> Donors { get; init => field = [.. value.OfType<User>()]; } = [];
    [JsonPropertyName("last_user_name")] public string LastDonorName { get; init; } = "";
}
