namespace Wemble.Clan;

/// <summary>Fetches the rankings of players and teams, of the whole world or of the player's region.</summary>
public sealed class LeaderboardController(ModelsContainer models)
{
    sealed record Region(string? location = null);
    sealed record Players(OrderedDictionary<string, LeaderboardUser>? top_players = null, string player_rank = "", int player_score = 0,
        Region? leaderboard_info = null);
    sealed record Teams(OrderedDictionary<string, LeaderboardTeam>? top_teams = null, string team_rank = "", int team_score = 0,
        Region? leaderboard_info = null);

    public Task<ClanFailureResponse?> RefreshPlayerLeaderboard(bool isRegional = false) =>
        RequestController.SendAndRead<Players>(ClanRequests.GetPlayerLeaderboard(isRegional), reply =>
            Write(models.PlayerLeaderboard, isRegional, reply.top_players, reply.player_rank, reply.player_score, reply.leaderboard_info));

    public Task<ClanFailureResponse?> RefreshTeamLeaderboard(bool isRegional = false) =>
        RequestController.SendAndRead<Teams>(ClanRequests.GetTeamLeaderboard(isRegional), reply =>
            Write(models.TeamLeaderboard, isRegional, reply.top_teams, reply.team_rank, reply.team_score, reply.leaderboard_info));

    /// <summary>Writes the server's reply into a leaderboard.</summary>
    static void Write<T>(Leaderboard<T> board, bool isRegional, OrderedDictionary<string, T>? top, string rank, int score, Region? region)
    {
        T[] entries = [.. (top ?? []).Values];
        board.MyRank = rank;
        board.MyScore = score;
        if (!isRegional)
        {
            board.TopGlobal = entries;
            return;
        }
        board.TopRegional = entries;
        board.Location = region?.location;
    }
}
