namespace Wemble.LocalServices;

/// <summary>content/data/Server/Teams.json.</summary>
sealed record ResidentTeams(ResidentTeams.Plan[] Teams)
{
    public sealed record Plan(string Term, string Badge, int Members, bool IsPrivate = false, int? FromLevel = null,
        string[]? People = null, string[]? Scene = null);

    public static Plan[] Of(World world) => world.Content.Read<ResidentTeams>("data/Server/Teams").Teams;

    /// <summary>Seats the residents, once in a world.</summary>
    public static void Settle(TeaHouse house)
    {
        if (house.Db.Any($"select 1 from teams")) return;
        var members = Members(house.World);
        foreach (var plan in Of(house.World)) Add(house, plan, members[plan]);
    }

    /// <summary>The teams that ask for the highest level choose first.</summary>
    static Dictionary<Plan, List<Resident>> Members(World world)
    {
        // Neighbours in the roster wear the same faces.
        var free = world.Residents.All.Where(resident => resident.Who == null)
            .OrderBy(resident => resident.Number * 127 % Residents.Count).ToList();
        var members = new Dictionary<Plan, List<Resident>>();
        foreach (var plan in Of(world).OrderByDescending(plan => plan.FromLevel))
        {
            var named = (plan.People ?? []).Select(world.Residents.Named);
            members[plan] = [.. named.Concat(free.Where(resident => resident.StartingLevel >= (plan.FromLevel ?? 0))).Take(plan.Members)];
            free.RemoveAll(members[plan].Contains);
        }
        return members;
    }

    static void Add(TeaHouse house, Plan plan, List<Resident> members)
    {
        string name = Residents.Says($"Residents/Team/{plan.Term}/Name"), about = Residents.Says($"Residents/Team/{plan.Term}/About");
        long leader = Person.IdOf(members[0]);
        long team = house.Db.Insert($"""
            insert into teams (term, name, description, avatar, min_level, private, owner, founder)
            values ({plan.Term}, {name}, {about}, {plan.Badge}, {plan.FromLevel ?? house.Rules.LowestLevel}, {plan.IsPrivate}, {leader}, {leader})
            """);
        foreach (var member in members) house.Db.Run($"insert into team_seats (person, team) values ({Person.IdOf(member)}, {team})");
    }
}
