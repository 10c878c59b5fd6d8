using System.Text;

namespace Wemble.LocalServices;

/// <param name="Late">What came after the last moment: it counts for its owner's gifts, but for no rank.</param>
/// <param name="Scored">When the score last changed: of two equal scores the earlier ranks higher.</param>
sealed record TournamentRecord(string Owner, string Name, long Score, int Writes, string Metadata, DateTimeOffset Scored, long Late = 0);

/// <summary>Who is in a group, and with what score. Scores are the game's word: bounded, not proved.</summary>
static class TournamentRecords
{
    const int MostAtOnce = 1_000_000, LongestWord = 64;

    public sealed record Writing(long score = 0, string? metadata = null);

    sealed record Looks(string? un = null, string? av = null);

    public static void Join(World world, GameUser me, string id) => world.Do(db => Seat(world, db, me, TournamentGroups.Find(world, db, id)));

    static void Seat(World world, Db db, GameUser me, TournamentGroup group)
    {
        if (!group.IsActive(world.Now)) throw new GameServerError(400, "Tournament is not active and cannot accept new joins.");
        if (Of(db, me, group) != null) return;
        if (group.Size(db) >= group.Seats) throw new GameServerError(400, "Tournament cannot accept new joins: it is full.");
        db.Run($"insert into tournament_records values ({group.Id}, {me.Id}, {me.Name}, 0, 0, {Json.Write(new Looks())}, {world.Now}, {world.Now}, 0)");
        RaceGroups.MakeRoom(world, db, group);
    }

    static TournamentRecord? Of(Db db, GameUser me, TournamentGroup group) =>
        db.One<TournamentRecord>($"select owner, name, score, writes, metadata, scored, late from tournament_records where tournament = {group.Id} and owner = {me.Id}");

    /// <summary>
    /// Writing 0 is how a game asks for its rank: it uses up no write. A score that comes too late is taken and told to its owner, but ranks
    /// nobody higher: games send again what is refused, and earlier versions can't claim their prize before it has arrived.
    /// </summary>
    public static object Write(World world, GameUser me, string id, Writing writing) => world.Do(db =>
    {
        var group = TournamentGroups.Find(world, db, id);
        if (writing.score is < 0 or > MostAtOnce) throw Refusal.BadRequest;
        if (!group.NeedsJoin && Of(db, me, group) == null) Seat(world, db, me, group);
        var before = Of(db, me, group) ?? throw new GameServerError(400, "Must join tournament before attempting to write value.");
        if (writing.score > 0 && world.Now < group.Start) throw new GameServerError(400, "Tournament is not active.");
        if (writing.score > 0 && before.Writes >= group.MostWrites) throw new GameServerError(400, "Reached allowed max number of score attempts.");
        long told = writing.score == 0 ? before.Score + before.Late : Combined(group, before, writing.score);
        long score = group.IsActive(world.Now) ? told : before.Score;
        db.Run($"""
            update tournament_records set score = {score}, late = {told - score}, writes = writes + {Math.Sign(writing.score)}, metadata = {Clean(writing.metadata) ?? before.Metadata},
                scored = {(score == before.Score ? before.Scored : world.Now)} where tournament = {id} and owner = {me.Id}
            """);
        return Standings(world, db, group).First(row => row.owner_id == me.Id) with { score = $"{told}" };
    });

    /// <summary>They leave the groups that run. Where ranks are final theirs stays taken, or the next would win a prize that was given already.</summary>
    public static void Forget(World world, Db db, string owner)
    {
        foreach (string id in db.All<string>($"select tournament from tournament_records where owner = {owner}"))
        {
            if (!TournamentGroups.Known(db, id)!.IsActive(world.Now)) continue;
            db.Run($"delete from tournament_records where tournament = {id} and owner = {owner}");
            RaceGroups.FillSeat(db, id);
        }
        db.Run($"update tournament_records set name = '', metadata = {Json.Write(new Looks())} where owner = {owner}");
    }

    static long Combined(TournamentGroup group, TournamentRecord before, long written) => group.Operator switch
    {
        "incr" => before.Score + before.Late + written,
        "best" when before.Writes > 0 => group.Sort == "asc" ? Math.Min(before.Score, written) : Math.Max(before.Score, written),
        _ => written,
    };

    /// <summary>Others read it: only name and face are kept.</summary>
    static string? Clean(string? metadata)
    {
        if (string.IsNullOrEmpty(metadata) || Route.Read(Encoding.UTF8.GetBytes(metadata), typeof(Looks)) is not Looks looks) return null;
        if (looks.un?.Length > LongestWord || looks.av?.Length > LongestWord) throw Refusal.BadRequest;
        return Json.Write(looks with { un = looks.un == null ? null : PlayersWords.Clean(looks.un) });
    }

    public static object List(World world, string id, string? owner_ids, int limit = 100, int cursor = 0) => world.Do(db =>
    {
        var all = Standings(world, db, TournamentGroups.Find(world, db, id));
        var records = all.Skip(cursor).Take(limit).ToList();
        return new { records, owner_records = all.FindAll(row => row.owner_id == owner_ids), next_cursor = cursor + records.Count < all.Count ? $"{cursor + records.Count}" : null };
    });

    public static object Around(World world, string id, string user, int limit = 1) => world.Do(db =>
    {
        var all = Standings(world, db, TournamentGroups.Find(world, db, id));
        int place = all.FindIndex(row => row.owner_id == user);
        return new { records = place < 0 ? [] : all.Skip(place - limit / 2).Take(limit).ToList() };
    });

    /// <summary>Long numbers travel as texts.</summary>
    sealed record Row(string leaderboard_id, string owner_id, string username, string score, string subscore, int num_score, string metadata, string rank, DateTimeOffset update_time);

    static List<Row> Standings(World world, Db db, TournamentGroup group) =>
    [
        .. Everybody(world, db, group).OrderBy(it => group.Sort == "asc" ? it.Score : -it.Score).ThenBy(it => it.Scored)
            .Select((it, i) => new Row(group.Id, it.Owner, it.Name, $"{it.Score}", "0", it.Writes, it.Metadata, $"{i + 1}", it.Scored)),
    ];

    static IEnumerable<TournamentRecord> Everybody(World world, Db db, TournamentGroup group) =>
        db.All<TournamentRecord>($"select owner, name, score, writes, metadata, scored, late from tournament_records where tournament = {group.Id} order by rowid")
            .Concat(RaceGroups.Records(world, db, group));
}
