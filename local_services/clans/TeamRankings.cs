namespace Wemble.LocalServices;

/// <summary>The top lists: worked out by the first who asks in a period, and kept until the next.</summary>
sealed class TeamRankings(TeaHouse house)
{
    const int Top = 100;

    internal sealed record PlayerLine(string rank, string id, string profile_name, string avatar, int score, int help_points,
        string team_name, string team_avatar);
    internal sealed record TeamLine(string rank, string id, string team_name, string avatar, int score, int member_count);
    internal sealed record Lists(long Period, List<PlayerLine> Players, List<TeamLine> Teams);
    sealed record Seat(long Person, long Team);

    /// <summary>
    /// The others stand with the levels of the last count, and whoever asks with the one of now. Who isn't ranked yet still reads their
    /// own. At the same level players stand before residents.
    /// </summary>
    public object OfPlayers(long me)
    {
        string key = Person.Key(me);
        int level = house.People.Level(me);
        var all = Current().Players.Select(line => line.id == key ? line with { score = level } : line)
            .OrderByDescending(line => line.score).ThenBy(line => Person.IsResident(Person.FromKey(line.id)!.Value))
            .Select((line, i) => line with { rank = $"{i + 1}" }).ToList();
        return new
        {
            top_players = all.Take(Top).ToDictionary(line => line.rank),
            player_rank = all.Find(line => line.id == key)?.rank ?? "0",
            player_score = level,
            leaderboard_info = Town,
        };
    }

    public object OfTeams(long me)
    {
        var all = Current().Teams;
        string id = $"{house.Teams.Of(me)?.Id}";
        var own = all.Find(line => line.id == id);
        return new
        {
            top_teams = all.Take(Top).ToDictionary(line => line.rank),
            team_rank = own?.rank ?? "0",
            team_score = own?.score ?? 0,
            leaderboard_info = Town,
        };
    }

    static object Town => new { location = "Wemble" };

    Lists Current()
    {
        long period = house.Now.UtcTicks / house.Rules.RankingPeriod.Ticks;
        var lists = house.World.TopLists;
        if (lists?.Period == period) return lists;
        lists = WorkOut(period);
        house.World.TopLists = lists;
        return lists;
    }

    Lists WorkOut(long period)
    {
        var teams = house.Teams.All().ToDictionary(team => team.Id);
        var seats = house.Db.All<Seat>($"select person, team from team_seats").ToDictionary(seat => seat.Person, seat => teams[seat.Team]);
        var players =
            house.Db.All<long>($"select player from clan_profiles where name <> '' and level >= {house.Rules.LowestLevel} order by player");
        var people = players.Concat(house.World.Residents.All.Select(Person.IdOf)).Select(house.People.Of).ToList();
        var sums = people.Where(one => seats.ContainsKey(one.Id)).GroupBy(one => seats[one.Id], one => one.Level)
            .OrderByDescending(levels => levels.Sum());
        return new(period,
            [.. people.Select(one => LineOf(one, seats.GetValueOrDefault(one.Id)))],
            [.. sums.Select((levels, i) => new TeamLine($"{i + 1}", $"{levels.Key.Id}", levels.Key.Name, levels.Key.Avatar, levels.Sum(),
                levels.Count()))]);
    }

    static PlayerLine LineOf(Person one, Team? team) =>
        new("", Person.Key(one.Id), one.Name, one.Avatar, one.Level, one.HelpPoints, team?.Name ?? "", team?.Avatar ?? "");
}
