using System.Text.Json.Serialization;

namespace Wemble.Clan;

/// <summary>Own rank and score are those of the list that came last. A rank of "0" is none.</summary>
public sealed class Leaderboard<T>
{
    public IReadOnlyList<T>? TopGlobal { get; set; }
    public IReadOnlyList<T>? TopRegional { get; set; }
    public string MyRank { get; set; } = "";
    public int MyScore { get; set; }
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
