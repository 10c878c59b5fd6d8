using System.Text.Json.Serialization;

namespace Wemble.Clan;

public record User
{
    [JsonPropertyName("id")] public string ID { get; init; } = "";
    [JsonPropertyName("profile_name")] public string ProfileName { get; init; } = "";
    [JsonPropertyName("avatar")] public string Avatar { get; init; } = "";
    [JsonPropertyName("level")] public int Level { get; init; }
    [JsonPropertyName("help_points")] public int HelpPoints { get; init; }
    [JsonPropertyName("is_online")] public bool IsOnline { get; init; }

    /// <summary>Until they may ask for lives again. Our own server tells it to that player alone; null: this one doesn't.</summary>
    [JsonPropertyName("heart_request_wait")] public int? WaitSeconds { get; init; }
}
