using System.Text;
using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>One group of a tournament. Scores are taken for <paramref name="Seconds"/> from its start; its table can be read until its end.</summary>
/// <param name="Wanted">The id that was asked for: the groups of one tournament share it.</param>
sealed record TournamentGroup(string Id, string Wanted, string Title, int Category, DateTimeOffset Start, DateTimeOffset End, long Seconds, int Seats, int MostWrites,
    string Sort, string Operator, bool NeedsJoin)
{
    public DateTimeOffset ActiveUntil => Start.AddSeconds(Seconds);
    public bool IsActive(DateTimeOffset now) => Start <= now && now < ActiveUntil;
    public int Size(Db db) => db.One<int>($"select count(*) from tournament_records where tournament = {Id}");
}

static class TournamentGroups
{
    const int FewestSeats = 2, MostSeats = 100, MostDaysAhead = 60, LongestText = 100;

    sealed record Description(string id, long start_time, long end_time, long duration, int max_size, int category = 1, int max_num_score = 10000,
        string title = "", string sort = "desc", string @operator = "incr", bool join_required = true);

    /// <summary>Gives a running group of that description with a free seat, or opens one. The body is the description as one JSON string.</summary>
    public static object Create(World world, JsonElement body, string http_key = "")
    {
        if (!World.AreSame(http_key, GameServerKeys.Of(world).functionKey)) throw new GameServerError(401, "HTTP key invalid");
        if (body.ValueKind != JsonValueKind.String || Route.Read(Encoding.UTF8.GetBytes(body.GetString()!), typeof(Description)) is not Description asked) throw Refusal.BadRequest;
        var wanted = Checked(world, asked);
        return world.Do(db =>
        {
            var groups = db.All<TournamentGroup>($"select * from tournaments where wanted = {wanted.Wanted} order by rowid");
            var group = groups.Find(known => known with { Id = "" } == wanted && known.Size(db) < known.Seats) ?? Open(db, wanted, groups.Count + 1);
            return new { payload = group.Id };
        });
    }

    static TournamentGroup Checked(World world, Description it)
    {
        var now = world.Now;
        if (it.max_size is < FewestSeats or > MostSeats) throw new GameServerError(400, $"A tournament has {FewestSeats} to {MostSeats} seats.");
        if (it.end_time > now.AddDays(MostDaysAhead).ToUnixTimeSeconds()) throw new GameServerError(400, $"A tournament ends within {MostDaysAhead} days.");
        if (it.end_time <= now.ToUnixTimeSeconds()) throw new GameServerError(400, "Tournament has ended.");
        if (it.start_time < 0 || it.start_time >= it.end_time || it.duration <= 0 || it.id.Length is 0 or > LongestText || it.id.Contains('/') || it.title.Length > LongestText
            || it.sort is not ("asc" or "desc") || it.@operator is not ("incr" or "best" or "set")) throw Refusal.BadRequest;
        var (start, end) = (DateTimeOffset.FromUnixTimeSeconds(it.start_time), DateTimeOffset.FromUnixTimeSeconds(it.end_time));
        // Earlier versions of the game ask for scores until the end of the table: all versions race in the same groups.
        var last = Race.BeginningAt(world, start)?.RanksFinalAt ?? start.AddSeconds(it.duration);
        return new("", it.id, it.title, it.category, start, end, (long)((last < end ? last : end) - start).TotalSeconds, it.max_size, it.max_num_score,
            it.sort, it.@operator, it.join_required);
    }

    static TournamentGroup Open(Db db, TournamentGroup wanted, int number)
    {
        while (db.Any($"select 1 from tournaments where id = {wanted.Wanted + number}")) number++;
        var it = wanted with { Id = wanted.Wanted + number };
        db.Run($"""
            insert into tournaments values ({it.Id}, {it.Wanted}, {it.Title}, {it.Category}, {it.Start}, {it.End}, {it.Seconds}, {it.Seats}, {it.MostWrites},
                {it.Sort}, {it.Operator}, {it.NeedsJoin})
            """);
        return it;
    }

    /// <summary>Those that began at or after <paramref name="start_time"/>, and end by <paramref name="end_time"/> or, without one, have not ended.</summary>
    public static object List(World world, int category_start = 0, int category_end = 127, int start_time = 0, int? end_time = null, int limit = 100, int cursor = 0) => world.Do(db =>
    {
        var all = db.All<TournamentGroup>($"""
            select * from tournaments where category between {category_start} and {category_end} and start >= {start_time * 1000L}
            and iif({end_time} is null, end > {world.Now}, end <= {end_time * 1000L}) order by rowid
            """);
        var page = all.Skip(cursor).Take(Math.Clamp(limit, 1, 100)).ToList();
        return new
        {
            tournaments = page.ConvertAll(it => new
            {
                id = it.Id, title = it.Title, category = it.Category, size = it.Size(db), max_size = it.Seats, max_num_score = it.MostWrites, duration = it.Seconds,
                can_enter = it.IsActive(world.Now) && it.Size(db) < it.Seats, start_time = it.Start, end_time = it.End,
                start_active = it.Start.ToUnixTimeSeconds(), end_active = it.ActiveUntil.ToUnixTimeSeconds(),
            }),
            cursor = cursor + page.Count < all.Count ? $"{cursor + page.Count}" : null,
        };
    });

    public static TournamentGroup? Known(Db db, string id) => db.One<TournamentGroup>($"select * from tournaments where id = {id}");

    public static TournamentGroup Find(World world, Db db, string id)
    {
        var group = Known(db, id) ?? throw new GameServerError(404, "Tournament not found.");
        return world.Now < group.End ? group : throw new GameServerError(400, "Tournament has ended.");
    }
}
