using System.Text;

namespace Wemble.LocalServices;

/// <summary>A player in a group of a tournament.</summary>
/// <param name="Late">Points that arrived too late. They count for the player's gifts, but not for the rank.</param>
/// <param name="Scored">When the score changed for the last time. If two players have the same score, the earlier one has the better
/// rank.</param>
sealed record TournamentRecord(string Owner, string Name, long Score, int Writes, string Metadata, DateTimeOffset Scored, long Late = 0);

/// <summary>
/// The players of a group and their scores. The server believes the scores that games send. It can't check them, and only limits how large
/// they are.
/// </summary>
static class TournamentRecords
{
    const int MaxScoreAtOnce = 1_000_000, MaxTextLength = 64;

    public sealed record ScoreRequest(long score = 0, string? metadata = null);

    /// <summary>The player's name and avatar, as the game writes them into the metadata.</summary>
    sealed record Profile(string? un = null, string? av = null);

    public static void Join(World world, GameUser user, string id) =>
        world.InTransaction(db => AddToGroup(world, db, user, TournamentGroups.FindOrRefuse(world, db, id)));

    static void AddToGroup(World world, Db db, GameUser user, TournamentGroup group)
    {
        if (!group.IsActive(world.Now)) throw new GameServerError(400, "Tournament is not active and cannot accept new joins.");
        if (RecordOf(db, user, group) != null) return;
        if (group.RealPlayerCount(db) >= group.Seats) throw new GameServerError(400, "Tournament cannot accept new joins: it is full.");
        db.Run($"""
            insert into tournament_records (tournament, owner, name, score, writes, metadata, joined, scored)
            values ({group.Id}, {user.Id}, {user.Name}, 0, 0, {Json.Write(new Profile())}, {world.Now}, {world.Now})
            """);
        RaceGroups.MakeRoom(world, db, group);  // residents (computer players) fill a race's free seats, so one resident leaves
    }

    /// <summary>
    /// Called when a user is deleted. Removes the user from running groups. In groups that have ended the rank stays taken, only without a
    /// name. Otherwise the next player would move up and win a prize that was already given.
    /// </summary>
    public static void RemoveUser(World world, Db db, string owner)
    {
        foreach (string id in db.All<string>($"select tournament from tournament_records where owner = {owner}"))
        {
            if (!TournamentGroups.Find(db, id)!.IsActive(world.Now)) continue;
            db.Run($"delete from tournament_records where tournament = {id} and owner = {owner}");
            RaceGroups.FillSeat(db, id);  // in a race, a resident (computer player) takes the free seat
        }

        // Only the records in groups that have ended are left now.
        db.Run($"update tournament_records set name = '', metadata = {Json.Write(new Profile())} where owner = {owner}");
    }

    static TournamentRecord? RecordOf(Db db, GameUser user, TournamentGroup group) =>
        db.One<TournamentRecord>($"select owner, name, score, writes, metadata, scored, late from tournament_records where tournament = {group.Id} and owner = {user.Id}");

    /// <summary>
    /// Adds a score. With the score 0 a game only asks for its rank. After the end a score no longer changes the rank, but it is accepted
    /// and included in the reply. Otherwise games would send it again and again, and earlier versions couldn't claim their prize before all
    /// scores have arrived.
    /// </summary>
    public static object WriteScore(World world, GameUser user, string id, ScoreRequest request) => world.InTransaction(db =>
    {
        var group = TournamentGroups.FindOrRefuse(world, db, id);
        if (request.score is < 0 or > MaxScoreAtOnce) throw Refusal.BadRequest;
        if (!group.NeedsJoin && RecordOf(db, user, group) == null) AddToGroup(world, db, user, group);
        var before = RecordOf(db, user, group) ?? throw new GameServerError(400, "Must join tournament before attempting to write value.");
        bool hasScore = request.score > 0;
        if (hasScore && world.Now < group.Start) throw new GameServerError(400, "Tournament is not active.");
        if (hasScore && before.Writes >= group.MaxWrites) throw new GameServerError(400, "Reached allowed max number of score attempts.");

        long scoreForReply = hasScore ? Combine(group, before, request.score) : before.Score + before.Late;
        long scoreForRank = group.IsActive(world.Now) ? scoreForReply : before.Score;
        if (hasScore && scoreForRank > Race.BeginningAt(world, group.Start)?.MaxScore) throw Refusal.BadRequest;
        var scoredAt = scoreForRank == before.Score ? before.Scored : world.Now;
        string metadata = Clean(request.metadata) ?? before.Metadata;
        db.Run($"""
            update tournament_records set score = {scoreForRank}, late = {scoreForReply - scoreForRank}, writes = writes + {(hasScore ? 1 : 0)},
                metadata = {metadata}, scored = {scoredAt} where tournament = {id} and owner = {user.Id}
            """);
        return Standings(world, db, group).First(row => row.owner_id == user.Id) with { score = $"{scoreForReply}" };
    });

    /// <summary>
    /// Combines the earlier score with a new one, as the tournament's rules say: add them, keep the best, or keep the last.
    /// </summary>
    static long Combine(TournamentGroup group, TournamentRecord before, long newScore)
    {
        if (group.Operator == "incr") return before.Score + before.Late + newScore;
        bool keepsBest = group.Operator == "best" && before.Writes > 0;
        if (!keepsBest) return newScore;
        return group.Sort == "asc" ? Math.Min(before.Score, newScore) : Math.Max(before.Score, newScore);
    }

    /// <summary>Other players see the metadata, so only the name and the avatar are kept.</summary>
    /// <returns>Null if there is nothing to keep.</returns>
    static string? Clean(string? metadata)
    {
        if (string.IsNullOrEmpty(metadata)) return null;
        if (Route.ReadJson(Encoding.UTF8.GetBytes(metadata), typeof(Profile)) is not Profile profile) return null;
        if (profile.un?.Length > MaxTextLength || profile.av?.Length > MaxTextLength) throw Refusal.BadRequest;
        string? name = profile.un == null ? null : PlayersWords.Clean(profile.un);
        return Json.Write(profile with { un = name });
    }

    public static object List(World world, string id, string? owner_ids, int limit = 100, int cursor = 0) => world.InTransaction(db =>
    {
        var standings = Standings(world, db, TournamentGroups.FindOrRefuse(world, db, id));
        var records = standings.Skip(cursor).Take(limit).ToList();
        int nextCursor = cursor + records.Count;
        return new
        {
            records,
            owner_records = standings.FindAll(row => row.owner_id == owner_ids),  // games send only the player's own id
            next_cursor = nextCursor < standings.Count ? $"{nextCursor}" : null,
        };
    });

    /// <summary>Lists the players whose ranks are around that of one user.</summary>
    public static object ListAround(World world, string id, string user, int limit = 1) => world.InTransaction(db =>
    {
        var standings = Standings(world, db, TournamentGroups.FindOrRefuse(world, db, id));
        int index = standings.FindIndex(row => row.owner_id == user);
        return new { records = index < 0 ? [] : standings.Skip(index - limit / 2).Take(limit).ToList() };
    });

    /// <summary>A row of the ranking, as the protocol has it: long numbers are sent as texts.</summary>
    sealed record Row(
        string leaderboard_id, string owner_id, string username, string score, string subscore, int num_score, string metadata, string rank,
        DateTimeOffset update_time);

    static List<Row> Standings(World world, Db db, TournamentGroup group) =>
    [
        .. AllRecords(world, db, group).OrderBy(record => group.Sort == "asc" ? record.Score : -record.Score)
            .ThenBy(record => record.Scored)
            .Select((record, i) =>
                new Row(group.Id, record.Owner, record.Name, $"{record.Score}", "0", record.Writes, record.Metadata,
                    $"{i + 1}", record.Scored)),
    ];

    /// <summary>The players of the group, and the residents who take the free seats.</summary>
    static IEnumerable<TournamentRecord> AllRecords(World world, Db db, TournamentGroup group) =>
        db.All<TournamentRecord>($"select owner, name, score, writes, metadata, scored, late from tournament_records where tournament = {group.Id} order by rowid")
            .Concat(RaceGroups.ResidentRecords(world, db, group));
}
