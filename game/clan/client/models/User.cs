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

    /// <summary>
    /// How many seconds the player must wait to ask for hearts again. Only our own server sends it. It is only right in the reply to
    /// <see cref="UserController.RefreshMe"/>. Other replies contain 0 or nothing.
    /// </summary>
    [JsonPropertyName("heart_request_wait")] public int? WaitSeconds { get; init; }
}
