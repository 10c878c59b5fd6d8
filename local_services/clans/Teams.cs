namespace Wemble.LocalServices;

/// <summary>Finding, founding and editing teams.</summary>
sealed class Teams(TeaHouse house)
{
    const int LongestDescription = 120, LongestBadge = 16, MostFound = 50;

    Db Db => house.Db;

    /// <summary>Founded ones first, the newest of them foremost.</summary>
    public List<Team> All() =>
        Db.All<Team>($"select id, term, name, description, avatar, min_level, private, owner, founder from teams order by iif(term is null, -id, id)");

    public Team? ById(long id) =>
        Db.One<Team>($"select id, term, name, description, avatar, min_level, private, owner, founder from teams where id = {id}");

    public Team Known(string id)
    {
        var team = long.TryParse(id, out long number) ? ById(number) : null;
        return team ?? throw TeaHouse.No(404, "NoSuchTeam");
    }

    public Team? Of(long person) => ById(Db.One<long>($"select team from team_seats where person = {person}"));
    public Team Own(long me) => Of(me) ?? throw TeaHouse.No(403, "NotInTeam");

    public Team LedBy(long me)
    {
        var team = Own(me);
        return team.Owner == me ? team : throw TeaHouse.No(403, "LeaderOnly");
    }

    /// <summary>The member of longest standing first.</summary>
    public List<long> Members(long team) => Db.All<long>($"select person from team_seats where team = {team} order by number");
    public List<long> ResidentsIn(long team) => Members(team).FindAll(Person.IsResident);

    public object Record(Team team) => Record(team, isRequested: false);

    /// <summary>The team as one person reads it: also whether it has their request to join.</summary>
    public object RecordFor(long person, Team team) => Record(team, house.Joining.Askers(team).Contains(person));

    object Record(Team team, bool isRequested)
    {
        var members = Members(team.Id).ConvertAll(house.People.Of);
        int levels = members.Sum(member => member.Level);
        return new
        {
            id = $"{team.Id}", team_id = team.Code, avatar = team.Avatar, name = team.Name, description = team.Description,
                member_count = members.Count,
            min_level_to_join = team.MinLevel, is_private = team.IsPrivate, owner = Person.Key(team.Owner),
            founder = Person.Key(team.Founder),
            help_points = members.Sum(member => member.HelpPoints), total_user_level = levels, score = levels, location = "",
            is_requested = isRequested,
        };
    }

    public object MemberList(Team team) =>
        new { players = Members(team.Id).Select(house.People.Of).OrderByDescending(member => member.Level)
        .Select(TeamPeople.Record).ToList() };

    public object Search(string text)
    {
        string sought = Typed.AsRead(text);
        var found = All().Where(team => team.Code == sought
            || FoldedNames(team).Any(name => name.Contains(sought, StringComparison.Ordinal)));
        return new { results = found.Take(MostFound).Select(Record).ToList() };
    }

    /// <summary>A team's names in the spelling in which names are compared. The residents' teams have one in each language.</summary>
    IEnumerable<string> FoldedNames(Team team)
    {
        if (team.IsFounded) return [Typed.AsRead(team.Name)];
        string term = $"Residents/Team/{team.Term}/Name";
        return [Typed.AsRead(house.World.Content.Term(term, "fa")), Typed.AsRead(house.World.Content.Term(term, "en"))];
    }

    public object Found(long me, TeamWish wish)
    {
        if (Of(me) != null) throw TeaHouse.No(409, "AlreadyInTeam");
        string name = TeamWords.TeamName(wish.name);
        if (All().SelectMany(FoldedNames).Contains(Typed.AsRead(name))) throw TeaHouse.No(409, "NameTaken");
        CheckLevel(me, wish.min_level_to_join);
        long id = Db.Insert($"""
            insert into teams (name, description, avatar, min_level, private, owner, founder)
            values ({name}, {Description(wish)}, {Badge(wish)}, {wish.min_level_to_join}, {wish.is_private}, {me}, {me})
            """);
        house.Joining.Seat(ById(id)!, me);
        return Record(ById(id)!);
    }

    public object Edit(long me, TeamWish wish)
    {
        var team = LedBy(me);
        if (wish.min_level_to_join != team.MinLevel) CheckLevel(me, wish.min_level_to_join);
        Db.Run($"update teams set description = {Description(wish)}, avatar = {Badge(wish)}, min_level = {wish.min_level_to_join}, private = {wish.is_private} where id = {team.Id}");
        house.Residents.Invite(team);
        return Record(ById(team.Id)!);
    }

    void CheckLevel(long me, int level)
    {
        if (level < house.Rules.LowestLevel || level > house.People.Level(me)) throw TeaHouse.No(400, "BadLevel");
    }

    static string Description(TeamWish wish) => TeamWords.Within(wish.description ?? "", LongestDescription);
    static string Badge(TeamWish wish) => TeamWords.Within(wish.avatar, LongestBadge);
}
