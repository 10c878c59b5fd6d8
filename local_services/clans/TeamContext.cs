namespace Wemble.LocalServices;

/// <summary>
/// The objects that handle a request about teams. They share one database transaction, and are made again for each request.
/// </summary>
sealed class TeamContext
{
    TeamContext(World world, Db db)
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
        ResidentActions = new(this);
    }

    public World World { get; }
    public Db Db { get; }
    public ClanRules Rules { get; }
    public TeamPeople People { get; }
    public Teams Teams { get; }
    public TeamJoining Joining { get; }
    public TeamChat Chat { get; }
    public TeamLives Lives { get; }
    public ResidentActions ResidentActions { get; }

    /// <summary>
    /// The time that is used for everything here. It is set back while <see cref="ResidentActions.CatchUp"/> does what residents should
    /// have done earlier.
    /// </summary>
    public DateTimeOffset Now { get; set; }

    /// <summary>
    /// Handles a player's request in one transaction. First the residents do all that they should have done since the last request.
    /// </summary>
    public static object Handle(World world, Player player, Func<TeamContext, object> handler) => world.InTransaction(db =>
    {
        var context = new TeamContext(world, db);
        ResidentTeams.CreateOnce(context);
        context.ResidentActions.CatchUp();
        context.People.NoteOnline(player.Id);
        return handler(context);
    });

    /// <summary>For requests whose reply contains no data.</summary>
    public static object Handle(World world, Player player, Action<TeamContext> handler) => Handle(world, player, context =>
    {
        handler(context);
        return new { detail = "" };
    });

    /// <summary>Corrects dates that were stored while the server's clock was ahead, see <see cref="Feature.CorrectFutureDates"/>.</summary>
    public static void CorrectFutureDates(World world, Db db)
    {
        var context = new TeamContext(world, db);
        var now = context.Now;

        // "next_ask" is when a player may ask for lives again.
        var rules = context.Rules;
        var longestWait = rules.WaitAfterJoining > rules.WaitAfterLifeRequest ? rules.WaitAfterJoining : rules.WaitAfterLifeRequest;
        db.Run($"update clan_profiles set seen = min(seen, {now}), next_ask = min(next_ask, {now + longestWait})");
        db.Run($"update team_bans set until = min(until, {now + TeamJoining.BanTime})");

        CorrectFutureChat(db, now);
        context.ResidentActions.CorrectFuturePlans();
    }

    /// <summary>
    /// Gives chat entries from the future the current time. What residents (computer players) said there is deleted instead, because they
    /// will talk again when those days come.
    /// </summary>
    static void CorrectFutureChat(Db db, DateTimeOffset now)
    {
        // Residents have negative ids.
        db.Run($"delete from team_chat where at > {now} and kind = {ChatKind.Conversation} and person < 0");
        db.Run($"update team_chat set at = {now} where at > {now}");
    }

    /// <param name="reason">The last part of the text's key.</param>
    public static Refusal NewRefusal(int status, string reason) => new(status, $"Clan/Refusal/{reason}");
}
