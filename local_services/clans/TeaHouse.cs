namespace Wemble.LocalServices;

/// <summary>All the teams' rules, for the length of one request.</summary>
sealed class TeaHouse
{
    TeaHouse(World world, Db db)
    {
        World = world;
        Db = db;
        Now = world.Now;
        Rules = world.Content.Read<ClanRules>("data/Clan/Wemble/ClanConfig");
        People = new(this);
        Teams = new(this);
        Joining = new(this);
        Chat = new(this);
        Lives = new(this);
        Residents = new(this);
    }

    public World World { get; }
    public Db Db { get; }
    public ClanRules Rules { get; }
    public TeamPeople People { get; }
    public Teams Teams { get; }
    public TeamJoining Joining { get; }
    public TeamChat Chat { get; }
    public TeamLives Lives { get; }
    public ResidentDoings Residents { get; }

    /// <summary>The moment at which things happen here. While the residents catch up, it is the one at which they did each thing.</summary>
    public DateTimeOffset Now { get; set; }

    /// <summary>One transaction: first what the residents have done since anybody asked, then the player's own business.</summary>
    public static object Visit(World world, Player me, Func<TeaHouse, object> business) => world.Do(db =>
    {
        var house = new TeaHouse(world, db);
        ResidentTeams.Settle(house);
        house.Residents.CatchUp();
        house.People.See(me.Id);
        return business(house);
    });

    /// <summary>The server's clock was ahead and is right again: what is stored with a later moment comes back to now.</summary>
    public static void MendMoments(World world, Db db)
    {
        var house = new TeaHouse(world, db);
        var now = house.Now;
        var longestWait = house.Rules.FirstWait > house.Rules.NextWait ? house.Rules.FirstWait : house.Rules.NextWait;
        db.Run($"update clan_profiles set seen = min(seen, {now}), next_ask = min(next_ask, {now + longestWait})");
        db.Run($"update team_bans set until = min(until, {now + TeamJoining.BanLasts})");
        // A year's talk would all be of this minute.
        db.Run($"delete from team_chat where at > {now} and kind = {ChatKind.Conversation} and person < 0");
        db.Run($"update team_chat set at = {now} where at > {now}");
        house.Residents.MendPlans();
    }

    public static object Visit(World world, Player me, Action<TeaHouse> business) => Visit(world, me, house =>
    {
        business(house);
        return new { detail = "" };
    });

    public static Refusal No(int status, string why) => new(status, $"Clan/Refusal/{why}");
}
