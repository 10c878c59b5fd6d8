using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>A team, as the server describes it. Its level and help points are the sums of those of its members.</summary>
public record Team
{
    /// <summary>The id for requests. Players see <see cref="TeamID"/> instead.</summary>
    [JsonPropertyName("id")] public string ID { get; init; } = "";
    [JsonPropertyName("team_id")] public string TeamID { get; init; } = "";
    [JsonPropertyName("avatar")] public string Avatar { get; init; } = "";
    [JsonPropertyName("name")] public string Name { get; init; } = "";
    [JsonPropertyName("description")] public string Description { get; init; } = "";
    [JsonPropertyName("member_count")] public int MembersCount { get; init; }
    [JsonPropertyName("min_level_to_join")] public int MinLevelToJoin { get; init; }
    [JsonPropertyName("owner")] public string OwnerID { get; init; } = "";
    [JsonPropertyName("founder")] public string? FounderID { get; init; }
    [JsonPropertyName("help_points")] public int HelpPoints { get; init; }
    [JsonPropertyName("total_user_level")] public int Level { get; init; }
    [JsonPropertyName("score")] public int Score { get; init; }
    [JsonPropertyName("is_private")] public bool IsPrivate { get; init; }

    /// <summary>Whether the player has asked to join. Only our own server sends it. In lists of teams it is always false.</summary>
    [JsonPropertyName("is_requested")] public bool IsRequested { get; init; }

    /// <summary>Null until they are fetched.</summary>
    [JsonIgnore] public IReadOnlyList<User>? Members { get; set; }
}

/// <summary>The values that a founder or leader has entered for a team.</summary>
public sealed record TeamDraft(
    [property: JsonPropertyName("avatar")] string Avatar,
    [property: JsonPropertyName("name")] string? Name,
    [property: JsonPropertyName("description")] string Description,
    [property: JsonPropertyName("min_level_to_join")] int MinLevelToJoin,
    [property: JsonPropertyName("is_private")] bool IsPrivate);
