using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>A player, as the teams' server describes them.</summary>
public record User
{
    [JsonPropertyName("id")] public string ID { get; init; } = "";
    [JsonPropertyName("profile_name")] public string ProfileName { get; init; } = "";
    [JsonPropertyName("avatar")] public string Avatar { get; init; } = "";
    [JsonPropertyName("level")] public int Level { get; init; }

    /// <summary>How many hearts this player has given to teammates.</summary>
    [JsonPropertyName("help_points")] public int HelpPoints { get; init; }
    [JsonPropertyName("is_online")] public bool IsOnline { get; init; }

    /// <summary>
    /// How many seconds the player must wait to ask for hearts again. Only our own server sends it. It is only right in the reply to
    /// <see cref="UserController.RefreshMe"/>. Other replies contain 0 or nothing.
    /// </summary>
    [JsonPropertyName("heart_request_wait")] public int? HeartRequestWaitSeconds { get; init; }
}

/// <summary>A reply that lists players.</summary>
sealed record PlayersReply(User?[]? players = null)
{
    public User[] Users() => [.. (players ?? []).OfType<User>()];
}
