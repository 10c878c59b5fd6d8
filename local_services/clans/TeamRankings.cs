namespace Wemble.LocalServices;

/// <summary>
/// The rankings of all players and all teams. They are calculated at the first request in each period, and kept in memory until the period
/// has ended.
/// </summary>
sealed class TeamRankings(TeamContext context)
{
    const int MaxLines = 100;

    internal sealed record PlayerLine(string rank, string id, string profile_name, string avatar, int score, int help_points,
        string team_name, string team_avatar);
    internal sealed record TeamLine(string rank, string id, string team_name, string avatar, int score, int member_count);

    /// <param name="Period">The number of the period in which the lists were calculated.</param>
    internal sealed record Lists(long Period, List<PlayerLine> Players, List<TeamLine> Teams);
    sealed record Seat(long Person, long Team);

    /// <summary>
    /// The ranking of players as this player sees it. The player's own level is the current one. The others have the levels that they had
    /// when the lists were calculated. At the same level players stand before residents (computer players).
    /// </summary>
    public object OfPlayers(long player)
    {
        string key = Person.Key(player);
        int level = context.People.Level(player);
        var lines = CurrentLists().Players.Select(line => line.id == key ? line with { score = level } : line);
        var sorted = lines.OrderByDescending(line => line.score).ThenBy(line => Person.IsResident(Person.FromKey(line.id)!.Value));
        var ranking = sorted.Select((line, i) => line with { rank = $"{i + 1}" }).ToList();
        return new
        {
            top_players = ranking.Take(MaxLines).ToDictionary(line => line.rank),
            player_rank = ranking.Find(line => line.id == key)?.rank ?? "0",
            player_score = level,
            leaderboard_info = LeaderboardInfo,
        };
    }

    public object OfTeams(long player)
    {
        var ranking = CurrentLists().Teams;
        string ownId = $"{context.Teams.Of(player)?.Id}";
        var own = ranking.Find(line => line.id == ownId);
        return new
        {
            top_teams = ranking.Take(MaxLines).ToDictionary(line => line.rank),
            team_rank = own?.rank ?? "0",
            team_score = own?.score ?? 0,
            leaderboard_info = LeaderboardInfo,
        };
    }

    /// <summary>The region that the ranking is for. There is only this one.</summary>
    static object LeaderboardInfo => new { location = "Wemble" };

    Lists CurrentLists()
    {
        long period = context.Now.UtcTicks / context.Rules.RankingPeriod.Ticks;
        var lists = context.World.CachedTeamRankings;
        if (lists?.Period == period) return lists;
        lists = Calculate(period);
        context.World.CachedTeamRankings = lists;
        return lists;
    }

    /// <summary>Ranks the teams, and lists the players. <see cref="OfPlayers"/> ranks the players.</summary>
    Lists Calculate(long period)
    {
        var teams = context.Teams.All().ToDictionary(team => team.Id);
        var teamOfPerson =
            context.Db.All<Seat>($"select person, team from team_seats").ToDictionary(seat => seat.Person, seat => teams[seat.Team]);
        var players = context.Db.All<long>(
            $"select player from clan_profiles where name <> '' and level >= {context.Rules.UnlockLevel} order by player");
        var residents = context.World.Residents.All.Select(Person.IdOf);  // computer players
        var people = players.Concat(residents).Select(context.People.Of).ToList();

        var playerLines = people.Select(person => LineOf(person, teamOfPerson.GetValueOrDefault(person.Id)));

        // A team's score is the sum of its members' levels.
        var levelsByTeam = people.Where(person => teamOfPerson.ContainsKey(person.Id))
            .GroupBy(person => teamOfPerson[person.Id], person => person.Level);
        var teamLines = levelsByTeam.OrderByDescending(levels => levels.Sum())
            .Select((levels, i) => LineOf(team: levels.Key, rank: i + 1, score: levels.Sum(), memberCount: levels.Count()));
        return new(period, [.. playerLines], [.. teamLines]);
    }

    /// <summary>The rank is left empty here, because <see cref="OfPlayers"/> sets it.</summary>
    static PlayerLine LineOf(Person person, Team? team) =>
        new(rank: "", Person.Key(person.Id), person.Name, person.Avatar, person.Level, person.HelpPoints, team?.Name ?? "",
            team?.Badge ?? "");

    static TeamLine LineOf(Team team, int rank, int score, int memberCount) =>
        new($"{rank}", $"{team.Id}", team.Name, team.Badge, score, memberCount);
}
