namespace Wemble.LocalServices;

/// <summary>Who asks, and about what. Their id is the only key to a player: only its hash is kept, and no other player is told either.</summary>
sealed record ChampionsCall(string globalUniqueId, string? challengeName = null, string? username = null, string? avatar = null, int score = 0, int limit = 100);

/// <summary>The tournament's server refuses with a key under "msg".</summary>
sealed class ChampionsRefusal(string key) : Refusal(400, key)
{
    public override Reply ToReply(World world) => Reply.Of(new { msg = Message, data = (object?)null }, Status);
}

/// <summary>The rules of the Champions' Contest, for one caller inside one transaction.</summary>
sealed class Champions(World world, Db db, string id)
{
    const int LeastLetters = 3, MostLetters = 16, MostAvatarLetters = 8, MostRows = 1000;

    sealed record Entry(int Week, int Score, DateTimeOffset Since, bool IsClaimed);
    sealed record Row(string Player, string Name, string Avatar, int Score, DateTimeOffset Since);

    readonly string me = string.IsNullOrWhiteSpace(id) ? throw new ChampionsRefusal("invalid_player") : World.Hash(id);

    public object SetUsername(string? wanted)
    {
        string name = PlayersWords.Clean(wanted ?? "");
        if (name.Length is < LeastLetters or > MostLetters) throw new ChampionsRefusal("invalid_username");
        Enrol();
        db.Run($"update champions set name = {name} where player = {me}");
        return Profile();
    }

    public object SetAvatar(string? avatar)
    {
        if (avatar is not { Length: > 0 and <= MostAvatarLetters } || !avatar.All(char.IsAsciiLetterOrDigit)) throw new ChampionsRefusal("invalid_avatar");
        Enrol();
        db.Run($"update champions set avatar = {avatar} where player = {me}");
        return Profile();
    }

    void Enrol() => db.Run($"insert or ignore into champions (player) values ({me})");

    object Profile() => new
    {
        globalUniqueId = id,
        username = db.One<string>($"select name from champions where player = {me}"),
        avatar = db.One<string>($"select avatar from champions where player = {me}"),
    };

    /// <summary>Joining again changes nothing.</summary>
    public object Join(string? name)
    {
        var challenge = Running(name);
        Enrol();
        db.Run($"insert or ignore into champion_entries (week, player, since) values ({challenge.Week}, {me}, {world.Now})");
        return new { challengeName = challenge.Name, score = EntryIn(challenge).Score };
    }

    public object IncreaseScore(string? name, int score)
    {
        var challenge = Running(name);
        if (score is < 1 or > Challenge.MostAtOnce) throw new ChampionsRefusal("player-update-sooner-than-config");
        int total = (int)Math.Min(int.MaxValue, (long)EntryIn(challenge).Score + score);
        db.Run($"update champion_entries set score = {total}, since = {world.Now} where week = {challenge.Week} and player = {me}");
        return new { score = total, position = Table(challenge).FindIndex(row => row.Player == me) + 1 };
    }

    public object Claim(string? name)
    {
        var challenge = Known(name);
        if (EntryIn(challenge).IsClaimed) throw new ChampionsRefusal("player_claimed_before");
        if (!challenge.IsOver) throw new ChampionsRefusal("challenge-not-finished");
        db.Run($"update champion_entries set claimed = 1 where week = {challenge.Week} and player = {me}");
        return challenge.Rewards(Table(challenge).FindIndex(row => row.Player == me) + 1);
    }

    public object Leaderboard(string? name, int limit)
    {
        var table = Table(Challenge.Named(world, name) ?? throw new ChampionsRefusal("not_found"));
        int own = table.FindIndex(row => row.Player == me);
        return new
        {
            playerRankData = table.Take(Math.Clamp(limit, 1, MostRows)).Select((row, i) =>
                new { globalUniqueId = i == own ? id : $"rank-{i + 1}", username = row.Name, avatar = row.Avatar, rank = i + 1, score = row.Score }),
            score = own < 0 ? 0 : table[own].Score,
            position = own + 1,
            playerParticipateCounter = table.Count,
            playerParticipateWithNoZeroScoreCounter = table.Count(row => row.Score > 0),
        };
    }

    public object OpenChallenges()
    {
        var open = db.All<Entry>($"select week, score, since, claimed from champion_entries where player = {me} and not claimed order by week").Select(entry =>
        {
            var challenge = new Challenge(world, entry.Week);
            return new
            {
                challengeName = challenge.Name, score = entry.Score, lastUpdateScoreTime = entry.Since.ToUnixTimeSeconds(),
                endTime = challenge.End.ToUnixTimeSeconds(), active = !challenge.IsOver, claimed = false, reward = challenge.Rewards(),
            };
        }).ToLookup(challenge => challenge.active);
        return new { notClaimed = open[false], active = open[true] };
    }

    /// <summary>Of two with the same score, the one who had it first. Who is shut out takes nobody's rank.</summary>
    List<Row> Table(Challenge challenge) =>
    [
        .. db.All<Row>($"select player, name, avatar, score, since from champion_entries join champions using (player) where week = {challenge.Week} and not banned")
            .Concat(challenge.Residents().Select(rival => new Row("", rival.Who.Name, rival.Who.Avatar, rival.Score, rival.Since)))
            .OrderByDescending(row => row.Score).ThenBy(row => row.Since),
    ];

    Challenge Known(string? name)
    {
        if (db.Any($"select 1 from champions where player = {me} and banned")) throw new ChampionsRefusal("player-banned-for-this-packageName");
        return Challenge.Named(world, name) ?? throw new ChampionsRefusal("invalid_challenge_name");
    }

    Challenge Running(string? name) => Known(name) is { IsOver: false } challenge ? challenge : throw new ChampionsRefusal("challenge-finished_exception");

    Entry EntryIn(Challenge challenge) =>
        db.One<Entry>($"select week, score, since, claimed from champion_entries where week = {challenge.Week} and player = {me}") ?? throw new ChampionsRefusal("not_found");
}
