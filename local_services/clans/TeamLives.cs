namespace Wemble.LocalServices;

/// <summary>
/// Members ask their team for lives, give them, and collect them. The lives that a player gets for one request are in one "bucket", as the
/// game's requests call it, until the player collects them. A member is a player or a resident (computer player).
/// </summary>
sealed class TeamLives(TeamContext context)
{
    // The game calculates by its own clock, in whole seconds, when the player may ask again. So its request may come a little too early.
    const int GraceSeconds = 5;

    /// <summary>A life that the player hasn't collected yet.</summary>
    sealed record Life(long Id, string Bucket, long Donor);

    Db Db => context.Db;

    /// <summary>Sets how long the player has to wait before the next request for lives.</summary>
    public void SetWait(long player, TimeSpan wait) =>
        Db.Run($"update clan_profiles set next_ask = {context.Now + wait} where player = {player}");

    public TimeSpan WaitLeft(long player)
    {
        var left = Db.One<DateTimeOffset>($"select next_ask from clan_profiles where player = {player}") - context.Now;
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    /// <summary>The player asks the team for lives.</summary>
    public void Request(long player)
    {
        var team = context.Teams.RequireOwn(player);
        if (WaitLeft(player).TotalSeconds > GraceSeconds) throw TeamContext.NewRefusal(429, "TooSoon");
        SetWait(player, context.Rules.WaitAfterLifeRequest);
        long request = OpenRequest(team.Id, player);
        context.ResidentActions.PlanLives(team, request);
    }

    /// <summary>Adds a request for lives to the chat. It replaces an earlier one of the same member.</summary>
    /// <returns>The request's id.</returns>
    public long OpenRequest(long team, long member)
    {
        CloseRequest(member);
        return context.Chat.Add(team, ChatKind.LifeRequest, member);
    }

    public void CloseRequest(long member) =>
        Db.Run($"delete from team_chat where person = {member} and kind = {ChatKind.LifeRequest}");

    /// <summary>The members who have given a life for this request.</summary>
    public List<long> Donors(long request) => Db.All<long>($"select donor from team_gifts where request = {request} order by rowid");

    /// <summary>
    /// Whether the chat shows this request to the player. When all lives were given, only the member who has asked still sees it, until
    /// the lives are collected.
    /// </summary>
    public bool IsShownTo(long player, long request) =>
        Donors(request).Count < context.Rules.LivesPerRequest
        || Db.Any($"select 1 from team_lives where player = {player} and request = {request}");

    /// <summary>The player gives a life to a teammate who has asked for lives.</summary>
    public void Donate(long player, long asker)
    {
        var team = context.Teams.RequireOwn(player);
        long request =
            Db.One<long>($"select id from team_chat where team = {team.Id} and person = {asker} and kind = {ChatKind.LifeRequest}");
        bool hasRequest = request != 0;
        var donors = Donors(request);
        if (donors.Contains(player)) throw TeamContext.NewRefusal(409, "AlreadyGiven");
        bool needsMoreLives = hasRequest && donors.Count < context.Rules.LivesPerRequest;
        if (!needsMoreLives || asker == player) throw TeamContext.NewRefusal(409, "RequestClosed");

        AddLife(request, asker, player);
        if (Person.IsResident(asker)) context.ResidentActions.PlanThanks(team, asker, player);
    }

    /// <summary>
    /// Stores a life that one member gives to another. The table "team_gifts" says who has given a life for which request, and "team_lives"
    /// contains the lives that players haven't collected yet. Residents don't collect lives.
    /// </summary>
    public void AddLife(long request, long asker, long donor)
    {
        Db.Run($"insert into team_gifts values ({request}, {donor})");
        context.People.AddHelpPoint(donor, asker);
        if (Person.IsResident(asker)) return;

        // All lives for one request have the same bucket id, so the player's inbox shows them as one entry.
        string bucket = Db.One<string>($"select bucket from team_lives where player = {asker} and request = {request}") ?? NewBucketId();
        Db.Run($"insert into team_lives (player, request, bucket, donor) values ({asker}, {request}, {bucket}, {donor})");
    }

    string NewBucketId() => context.World.NewSecretText(8);

    List<Life> UncollectedLives(long player) =>
        Db.All<Life>($"select id, bucket, donor from team_lives where player = {player} order by id");

    /// <summary>The lives that the player can collect. All lives for one request are in one "bucket".</summary>
    public object Inbox(long player)
    {
        var buckets = new List<object>();
        foreach (var bucket in UncollectedLives(player).GroupBy(life => life.Bucket))
        {
            var donors = bucket.Select(life => context.People.Of(life.Donor)).ToList();
            buckets.Add(new
            {
                bucket_id = bucket.Key,
                last_user_name = donors[^1].Name,
                donors = donors.ConvertAll(donor => new { id = Person.Key(donor.Id), profile_name = donor.Name, avatar = donor.Avatar }),
            });
        }
        return new { one_turn_donate_count = context.Rules.LivesPerRequest, inbox_donated_hearts = new { buckets } };
    }

    /// <summary>Removes donated lives from the player's inbox. The game then adds them to the player's lives.</summary>
    /// <param name="bucket">The id of the inbox entry that contains the lives.</param>
    public object Collect(long player, string bucket, int count)
    {
        var lives = UncollectedLives(player).FindAll(life => life.Bucket == bucket);
        if (lives.Count == 0) throw TeamContext.NewRefusal(409, "AlreadyCollected");
        if (count < 1 || count > lives.Count) throw Refusal.BadRequest;
        foreach (var life in lives[..count]) Db.Run($"delete from team_lives where id = {life.Id}");

        // The remaining lives get a new bucket id. So the server refuses a repeated call, and no life is collected twice.
        Db.Run($"update team_lives set bucket = {NewBucketId()} where player = {player} and bucket = {bucket}");
        return Inbox(player);
    }
}
