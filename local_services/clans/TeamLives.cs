namespace Wemble.LocalServices;

/// <summary>Asking for lives, giving and collecting them. The lives of one request wait together, in a bucket.</summary>
sealed class TeamLives(TeaHouse house)
{
    // The game stores the end of its wait in whole seconds, by its own clock.
    const int GraceSeconds = 5;

    sealed record Life(long Id, string Bucket, long Donor);

    Db Db => house.Db;

    public void SetWait(long player, TimeSpan wait) =>
        Db.Run($"update clan_profiles set next_ask = {house.Now + wait} where player = {player}");

    public TimeSpan WaitLeft(long player)
    {
        var left = Db.One<DateTimeOffset>($"select next_ask from clan_profiles where player = {player}") - house.Now;
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    public void Ask(long me)
    {
        var team = house.Teams.Own(me);
        if (WaitLeft(me).TotalSeconds > GraceSeconds) throw TeaHouse.No(429, "TooSoon");
        SetWait(me, house.Rules.NextWait);
        house.Residents.Help(team, Open(team.Id, me));
    }

    /// <returns>The request, which has replaced the last one.</returns>
    public long Open(long team, long person)
    {
        Withdraw(person);
        return house.Chat.Add(team, ChatKind.LifeRequest, person);
    }

    public void Withdraw(long person) => Db.Run($"delete from team_chat where person = {person} and kind = {ChatKind.LifeRequest}");

    public List<long> Donors(long request) => Db.All<long>($"select donor from team_gifts where request = {request} order by rowid");

    /// <summary>A full request stays for its asker until they have collected it.</summary>
    public bool IsShownTo(long me, long request) =>
        Donors(request).Count < house.Rules.LivesARequest
        || Db.Any($"select 1 from team_lives where player = {me} and request = {request}");

    public void Donate(long me, long asker)
    {
        var team = house.Teams.Own(me);
        long request =
            Db.One<long>($"select id from team_chat where team = {team.Id} and person = {asker} and kind = {ChatKind.LifeRequest}");
        var donors = Donors(request);
        if (donors.Contains(me)) throw TeaHouse.No(409, "AlreadyGiven");
        if (request == 0 || asker == me || donors.Count >= house.Rules.LivesARequest) throw TeaHouse.No(409, "RequestClosed");
        Give(request, asker, me);
        if (Person.IsResident(asker)) house.Residents.Thank(team, asker, me);
    }

    public void Give(long request, long asker, long donor)
    {
        Db.Run($"insert into team_gifts values ({request}, {donor})");
        if (!Person.IsResident(asker) || !Person.IsResident(donor)) house.People.AddPoint(donor);
        if (Person.IsResident(asker)) return;
        string bucket = Db.One<string>($"select bucket from team_lives where player = {asker} and request = {request}") ?? NewBucket();
        Db.Run($"insert into team_lives (player, request, bucket, donor) values ({asker}, {request}, {bucket}, {donor})");
    }

    string NewBucket() => house.World.SecretText(8);

    List<Life> Waiting(long me) => Db.All<Life>($"select id, bucket, donor from team_lives where player = {me} order by id");

    public object Inbox(long me)
    {
        var buckets = Waiting(me).GroupBy(life => life.Bucket, life => house.People.Of(life.Donor)).Select(bucket => new
        {
            bucket_id = bucket.Key,
            last_user_name = bucket.Last().Name,
            donors = bucket.Select(donor => new { id = Person.Key(donor.Id), profile_name = donor.Name, avatar = donor.Avatar }).ToList(),
        });
        return new { one_turn_donate_count = house.Rules.LivesARequest, inbox_donated_hearts = new { buckets = buckets.ToList() } };
    }

    /// <summary>What is left gets a new id, so that the same collection is refused when it comes twice.</summary>
    public object Collect(long me, string bucket, int count)
    {
        var lives = Waiting(me).FindAll(life => life.Bucket == bucket);
        if (lives.Count == 0) throw TeaHouse.No(409, "AlreadyCollected");
        if (count < 1 || count > lives.Count) throw Refusal.BadRequest;
        foreach (var life in lives[..count]) Db.Run($"delete from team_lives where id = {life.Id}");
        Db.Run($"update team_lives set bucket = {NewBucket()} where player = {me} and bucket = {bucket}");
        return Inbox(me);
    }
}
