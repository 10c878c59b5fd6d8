using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>
/// The best players or teams, in the whole world and in the player's region. <see cref="MyRank"/> and <see cref="MyScore"/> belong to the
/// list that was fetched last. The rank "0" means no rank.
/// </summary>
public sealed class Leaderboard<T>
{
    public IReadOnlyList<T>? TopGlobal { get; set; }
    public IReadOnlyList<T>? TopRegional { get; set; }
    public string MyRank { get; set; } = "";
    public int MyScore { get; set; }

    /// <summary>The name of the region.</summary>
    public string? Location { get; set; }
}

public sealed record LeaderboardUser : User
{
    [JsonPropertyName("rank")] public string Rank { get; init; } = "";
    [JsonPropertyName("score")] public int Score { get; init; }
    [JsonPropertyName("team_name")] public string TeamName { get; init; } = "";
    [JsonPropertyName("team_avatar")] public string TeamAvatar { get; init; } = "";
}

public sealed record LeaderboardTeam : Team
{
    [JsonPropertyName("rank")] public string Rank { get; init; } = "";
    [JsonPropertyName("team_name")] public string TeamName { get => Name; init => Name = value; }
}
