namespace Wemble.Clan;

/// <summary>
/// The latest data from the teams' server. A list is null until it was fetched for the first time. Lists are never changed, only replaced
/// by new ones, so that views can see by the reference whether there is a new one.
/// </summary>
public sealed class ModelsContainer
{
    public User Me { get; set; } = new();

    /// <summary>The other player whose data was fetched last.</summary>
    public User? TargetUser { get; set; }

    /// <summary>Null if the player isn't in a team, or if the team wasn't fetched yet.</summary>
    public Team? MyTeam { get; set; }

    /// <summary>The team whose page the player has opened. Null until it is fetched.</summary>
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
