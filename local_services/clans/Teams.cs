namespace Wemble.LocalServices;

/// <summary>Finds, creates and edits teams. The methods "Require…" refuse the request if there is no such team.</summary>
sealed class Teams(TeamContext context)
{
    const int MaxDescriptionLength = 120, MaxBadgeLength = 16, MaxSearchResults = 50;

    Db Db => context.Db;

    /// <summary>All teams. Those of players come first, the newest at the top, then those of residents.</summary>
    public List<Team> All() =>
        Db.All<Team>($"select id, term, name, description, avatar, min_level, private, owner, founder from teams order by iif(term is null, -id, id)");

    public Team? ById(long id) =>
        Db.One<Team>($"select id, term, name, description, avatar, min_level, private, owner, founder from teams where id = {id}");

    /// <param name="id">The id as a game has sent it.</param>
    public Team RequireById(string id)
    {
        var team = long.TryParse(id, out long number) ? ById(number) : null;
        return team ?? throw TeamContext.NewRefusal(404, "NoSuchTeam");
    }

    /// <returns>The team in which this person is. Null if there is none.</returns>
    public Team? Of(long person) => ById(Db.One<long>($"select team from team_seats where person = {person}"));
    public Team RequireOwn(long player) => Of(player) ?? throw TeamContext.NewRefusal(403, "NotInTeam");

    public Team RequireLedBy(long player)
    {
        var team = RequireOwn(player);
        return team.Leader == player ? team : throw TeamContext.NewRefusal(403, "LeaderOnly");
    }

    /// <summary>The members in the order in which they have joined.</summary>
    public List<long> Members(long team) => Db.All<long>($"select person from team_seats where team = {team} order by number");
    public List<long> ResidentsIn(long team) => Members(team).FindAll(Person.IsResident);

    public object Describe(Team team) => Describe(team, isRequested: false);

    /// <summary>Describes the team for one player. This also tells whether the player has asked to join it.</summary>
    public object DescribeFor(long person, Team team) => Describe(team, context.Joining.Requesters(team).Contains(person));

    object Describe(Team team, bool isRequested)
    {
        var members = Members(team.Id).ConvertAll(context.People.Of);
        int totalLevel = members.Sum(member => member.Level);
        return new
        {
            id = $"{team.Id}", team_id = team.Code, avatar = team.Badge, name = team.Name, description = team.Description,
            member_count = members.Count, min_level_to_join = team.MinLevel, is_private = team.IsPrivate,
            owner = Person.Key(team.Leader), founder = Person.Key(team.Founder),
            help_points = members.Sum(member => member.HelpPoints), total_user_level = totalLevel, score = totalLevel, location = "",
            is_requested = isRequested,
        };
    }

    public object DescribeMembers(Team team)
    {
        var members = Members(team.Id).Select(context.People.Of).OrderByDescending(member => member.Level);
        return new { players = members.Select(TeamPeople.Describe).ToList() };
    }

    /// <summary>Finds teams by a part of their name, or by their code.</summary>
    public object Search(string text)
    {
        string soughtKey = Typed.ComparisonKey(text);
        var found = All().Where(team => team.Code == soughtKey
            || NameKeys(team).Any(name => name.Contains(soughtKey, StringComparison.Ordinal)));
        return new { results = found.Take(MaxSearchResults).Select(Describe).ToList() };
    }

    /// <summary>
    /// The team's names in the form in which names are compared. Teams of residents (computer players) have a name in each language.
    /// </summary>
    IEnumerable<string> NameKeys(Team team)
    {
        if (team.IsFoundedByPlayer) return [Typed.ComparisonKey(team.Name)];
        string term = $"Residents/Team/{team.Term}/Name";
        var content = context.World.Content;
        return [Typed.ComparisonKey(content.Term(term, "fa")), Typed.ComparisonKey(content.Term(term, "en"))];
    }

    /// <summary>Creates a team with the player as its leader.</summary>
    public object Create(long player, TeamSettings settings)
    {
        if (Of(player) != null) throw TeamContext.NewRefusal(409, "AlreadyInTeam");
        string name = TeamWords.CheckTeamName(settings.name);
        var takenNames = All().SelectMany(NameKeys);  // teams of residents (computer players) have a name in each language
        bool isNameTaken = takenNames.Contains(Typed.ComparisonKey(name));
        if (isNameTaken) throw TeamContext.NewRefusal(409, "NameTaken");
        CheckMinLevel(player, settings.min_level_to_join);
        long id = Db.Insert($"""
            insert into teams (name, description, avatar, min_level, private, owner, founder)
            values ({name}, {CheckedDescription(settings)}, {CheckedBadge(settings)}, {settings.min_level_to_join}, {settings.is_private},
                {player}, {player})
            """);
        context.Joining.AddMember(ById(id)!, player);
        return Describe(ById(id)!);
    }

    public object Edit(long player, TeamSettings settings)
    {
        var team = RequireLedBy(player);
        // Leaders can't set a minimum level above their own level, but they can keep a higher one that an earlier leader has set.
        if (settings.min_level_to_join != team.MinLevel) CheckMinLevel(player, settings.min_level_to_join);
        Db.Run($"""
            update teams set description = {CheckedDescription(settings)}, avatar = {CheckedBadge(settings)},
            min_level = {settings.min_level_to_join}, private = {settings.is_private} where id = {team.Id}
            """);
        // If the minimum level is lower now, more residents (computer players) can join.
        context.ResidentActions.PlanNextArrival(team);
        return Describe(ById(team.Id)!);
    }

    /// <summary>The minimum level of a team can't be higher than the leader's own level.</summary>
    void CheckMinLevel(long player, int level)
    {
        if (level < context.Rules.UnlockLevel || level > context.People.Level(player)) throw TeamContext.NewRefusal(400, "BadLevel");
    }

    static string CheckedDescription(TeamSettings settings) =>
        TeamWords.CleanAndCheckLength(settings.description ?? "", MaxDescriptionLength);
    static string CheckedBadge(TeamSettings settings) => TeamWords.CleanAndCheckLength(settings.avatar, MaxBadgeLength);
}
