namespace Wemble.Clan;

/// <summary>What was last heard from the server. A list is null until it has come once, and is replaced as a whole, never changed.</summary>
public sealed class ModelsContainer
{
    public User Me { get; set; } = new();
    public User? TargetUser { get; set; }

    /// <summary>Null: as far as is known, the player has none.</summary>
    public Team? MyTeam { get; set; }
    public Team? TargetTeam { get; set; }
    public IReadOnlyList<Team>? SuggestedTeams { get; set; }
    public IReadOnlyList<Team>? SearchTeamResult { get; set; }
    public IReadOnlyList<User>? JoinRequestsToMyTeam { get; set; }

    /// <summary>Newest first.</summary>
    public IReadOnlyList<Message>? Chat { get; set; }
    public IReadOnlyList<Donation>? Donations { get; set; }
    public Leaderboard<LeaderboardUser> PlayerLeaderboard { get; } = new();
    public Leaderboard<LeaderboardTeam> TeamLeaderboard { get; } = new();

    public bool IsLeader => MyTeam?.OwnerID == Me.ID;
}
