using System.Text;
using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>One group of players in a tournament. The game server's protocol calls each group a tournament.</summary>
/// <param name="TournamentId">All groups of a tournament share this id, while <paramref name="Id"/> belongs to one group.</param>
/// <param name="End">Until when the ranking can be read.</param>
/// <param name="ScoringSeconds">How long scores count, from the start.</param>
/// <param name="MaxWrites">How many scores a player may send.</param>
sealed record TournamentGroup(
    string Id, string TournamentId, string Title, int Category, DateTimeOffset Start, DateTimeOffset End, long ScoringSeconds,
    int Seats, int MaxWrites, string Sort, string Operator, bool NeedsJoin)
{
    public DateTimeOffset ActiveUntil => Start.AddSeconds(ScoringSeconds);
    public bool IsActive(DateTimeOffset now) => Start <= now && now < ActiveUntil;
    public int RealPlayerCount(Db db) => db.One<int>($"select count(*) from tournament_records where tournament = {Id}");
}

/// <summary>Finds, creates and lists the groups of tournaments.</summary>
static class TournamentGroups
{
    const int MinSeats = 2, MaxSeats = 100, MaxDaysUntilEnd = 60, MaxTextLength = 100;

    sealed record Description(string id, long start_time, long end_time, long duration, int max_size, int category = 1,
        int max_num_score = 10000, string title = "", string sort = "desc", string @operator = "incr", bool join_required = true);

    /// <summary>
    /// Finds a group of the described tournament that has a free seat, or creates one. The game sends the description as a JSON text inside
    /// a JSON string.
    /// </summary>
    public static object FindOrCreate(World world, JsonElement body, string http_key = "")
    {
        if (!World.AreSameSecrets(http_key, GameServerKeys.Of(world).functionKey)) throw new GameServerError(401, "HTTP key invalid");
        if (body.ValueKind != JsonValueKind.String) throw Refusal.BadRequest;
        var description = Route.ReadJson(Encoding.UTF8.GetBytes(body.GetString()!), typeof(Description)) as Description;
        if (description == null) throw Refusal.BadRequest;

        var template = MakeTemplate(world, description);
        return world.InTransaction(db =>
        {
            var groups = GroupsOf(db, template.TournamentId);
            bool FitsDescription(TournamentGroup group) => group with { Id = "" } == template;  // the template has no id
            var freeGroup = groups.Find(group => FitsDescription(group) && group.RealPlayerCount(db) < group.Seats);
            var chosen = freeGroup ?? CreateGroup(db, template, groups.Count + 1);
            return new { payload = chosen.Id };
        });
    }

    /// <summary>
    /// The groups of one tournament. In the table "tournaments", each row is a group, and the column "wanted" has the tournament's id.
    /// </summary>
    static List<TournamentGroup> GroupsOf(Db db, string tournamentId) =>
        db.All<TournamentGroup>($"select * from tournaments where wanted = {tournamentId} order by rowid");

    /// <summary>Checks the description, and makes a group without an id from it.</summary>
    static TournamentGroup MakeTemplate(World world, Description description)
    {
        var now = world.Now;
        if (description.max_size is < MinSeats or > MaxSeats)
            throw new GameServerError(400, $"A tournament has {MinSeats} to {MaxSeats} seats.");
        if (description.end_time > now.AddDays(MaxDaysUntilEnd).ToUnixTimeSeconds())
            throw new GameServerError(400, $"A tournament ends within {MaxDaysUntilEnd} days.");
        if (description.end_time <= now.ToUnixTimeSeconds()) throw new GameServerError(400, "Tournament has ended.");
        if (!IsValid(description)) throw Refusal.BadRequest;

        var start = DateTimeOffset.FromUnixTimeSeconds(description.start_time);
        var end = DateTimeOffset.FromUnixTimeSeconds(description.end_time);

        var scoringEnd = ScoringEnd(world, start, description.duration);
        if (scoringEnd > end) scoringEnd = end;
        return new(
            Id: "",
            TournamentId: description.id,
            Title: description.title,
            Category: description.category,
            Start: start,
            End: end,
            ScoringSeconds: (long)(scoringEnd - start).TotalSeconds,
            Seats: description.max_size,
            MaxWrites: description.max_num_score,
            Sort: description.sort,
            Operator: description.@operator,
            NeedsJoin: description.join_required);
    }

    /// <summary>Until when scores count in a tournament. After that, players can still read the ranking.</summary>
    static DateTimeOffset ScoringEnd(World world, DateTimeOffset start, long requestedSeconds)
    {
        // Versions of the game request different durations for a race, but their players must share the same groups.
        var race = Race.BeginningAt(world, start);
        return race != null ? race.RanksFinalAt : start.AddSeconds(requestedSeconds);
    }

    static bool IsValid(Description description)
    {
        bool hasValidTimes = description.start_time >= 0 && description.start_time < description.end_time && description.duration > 0;
        bool hasValidId = description.id.Length is > 0 and <= MaxTextLength && !description.id.Contains('/');
        bool hasValidTitle = description.title.Length <= MaxTextLength;
        bool hasValidRules = description.sort is "asc" or "desc" && description.@operator is "incr" or "best" or "set";
        return hasValidTimes && hasValidId && hasValidTitle && hasValidRules;
    }

    static TournamentGroup CreateGroup(Db db, TournamentGroup template, int number)
    {
        // Another tournament's group may have the same id: "race1" and 2 give the same as "race" and 12.
        while (db.Any($"select 1 from tournaments where id = {template.TournamentId + number}")) number++;
        var group = template with { Id = template.TournamentId + number };
        db.Run($"""
            insert into tournaments values ({group.Id}, {group.TournamentId}, {group.Title}, {group.Category}, {group.Start}, {group.End},
                {group.ScoringSeconds}, {group.Seats}, {group.MaxWrites}, {group.Sort}, {group.Operator}, {group.NeedsJoin})
            """);
        return group;
    }

    /// <summary>Lists groups that started at <paramref name="start_time"/> or later.</summary>
    /// <param name="end_time">Only groups that end until then. Null: only groups that haven't ended.</param>
    /// <remarks>The request has seconds, the table milliseconds.</remarks>
    public static object List(
        World world, int category_start = 0, int category_end = 127, int start_time = 0, int? end_time = null, int limit = 100,
        int cursor = 0) => world.InTransaction(db =>
    {
        var groups = db.All<TournamentGroup>($"""
            select * from tournaments where category between {category_start} and {category_end} and start >= {start_time * 1000L}
            and iif({end_time} is null, end > {world.Now}, end <= {end_time * 1000L}) order by rowid
            """);
        var page = groups.Skip(cursor).Take(Math.Clamp(limit, 1, 100)).ToList();
        return new
        {
            tournaments = page.ConvertAll(group => new
            {
                id = group.Id, title = group.Title, category = group.Category, size = group.RealPlayerCount(db), max_size = group.Seats,
                max_num_score = group.MaxWrites, duration = group.ScoringSeconds,
                can_enter = group.IsActive(world.Now) && group.RealPlayerCount(db) < group.Seats,
                start_time = group.Start, end_time = group.End,
                start_active = group.Start.ToUnixTimeSeconds(), end_active = group.ActiveUntil.ToUnixTimeSeconds(),
            }),
            cursor = cursor + page.Count < groups.Count ? $"{cursor + page.Count}" : null,
        };
    });

    public static TournamentGroup? Find(Db db, string id) => db.One<TournamentGroup>($"select * from tournaments where id = {id}");

    /// <exception cref="GameServerError">There is no such group, or it has ended.</exception>
    public static TournamentGroup FindOrRefuse(World world, Db db, string id)
    {
        var group = Find(db, id) ?? throw new GameServerError(404, "Tournament not found.");
        return world.Now < group.End ? group : throw new GameServerError(400, "Tournament has ended.");
    }
}
