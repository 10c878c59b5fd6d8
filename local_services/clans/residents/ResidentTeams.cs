namespace Wemble.LocalServices;

/// <summary>The teams of the residents (computer players), from content/data/Server/Teams.json.</summary>
sealed record ResidentTeams(ResidentTeams.TeamPlan[] Teams)
{
    /// <param name="Term">The team's name in the keys of its texts.</param>
    /// <param name="Members">How many members the team has at first.</param>
    /// <param name="People">The characters of the story who are members. The first one leads the team.</param>
    /// <param name="Scene">Which characters speak the lines of the team's own conversation, in their order.</param>
    public sealed record TeamPlan(string Term, string Badge, int Members, bool IsPrivate = false, int? FromLevel = null,
        string[]? People = null, string[]? Scene = null);

    public static TeamPlan[] Of(World world) => world.Content.Read<ResidentTeams>("data/Server/Teams").Teams;

    /// <summary>Creates the teams when the server handles its first request about teams.</summary>
    public static void CreateOnce(TeamContext context)
    {
        if (context.Db.Any($"select 1 from teams")) return;
        var members = ChooseMembers(context.World);
        foreach (var plan in Of(context.World)) Add(context, plan, members[plan]);
    }

    /// <summary>Teams with a higher minimum level choose first, because fewer residents can join them.</summary>
    static Dictionary<TeamPlan, List<Resident>> ChooseMembers(World world)
    {
        // The characters of the story have fixed teams. All other residents are free.
        var otherResidents = world.Residents.All.Where(resident => resident.Character == null);

        // Residents with neighbouring numbers have similar avatars, so mix them. The result is the same on each server.
        var free = otherResidents.OrderBy(resident => resident.Number * 127 % Residents.Count).ToList();
        var members = new Dictionary<TeamPlan, List<Resident>>();
        foreach (var plan in Of(world).OrderByDescending(plan => plan.FromLevel))
        {
            var characters = (plan.People ?? []).Select(world.Residents.FindCharacter);
            var others = free.Where(resident => resident.StartingLevel >= (plan.FromLevel ?? 0));
            members[plan] = [.. characters.Concat(others).Take(plan.Members)];
            free.RemoveAll(members[plan].Contains);
        }
        return members;
    }

    static void Add(TeamContext context, TeamPlan plan, List<Resident> members)
    {
        string name = Residents.TranslatableKey($"Residents/Team/{plan.Term}/Name");
        string description = Residents.TranslatableKey($"Residents/Team/{plan.Term}/About");
        int minLevel = plan.FromLevel ?? context.Rules.UnlockLevel;
        long leader = Person.IdOf(members[0]);
        long team = context.Db.Insert($"""
            insert into teams (term, name, description, avatar, min_level, private, owner, founder)
            values ({plan.Term}, {name}, {description}, {plan.Badge}, {minLevel}, {plan.IsPrivate}, {leader}, {leader})
            """);
        foreach (var member in members) context.Db.Run($"insert into team_seats (person, team) values ({Person.IdOf(member)}, {team})");
    }
}
