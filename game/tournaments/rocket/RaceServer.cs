using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Nakama;
using Wemble.AdsAnalytics;
using Wemble.Online;

namespace Wemble.Tournaments;

/// <summary>One racer in a group's table.</summary>
/// <param name="User">The name of the session, not the one the player chose.</param>
sealed record RaceRecord(string User, string Name, string? Avatar, int Rank, int Score)
{
    public bool IsOwn => User != "" && User == RocketTournamentPref.Username;
}

/// <summary>The race's calls to the game server. None throws or waits for ever; a session that was refused is replaced for the next one.</summary>
static class RaceServer
{
    public const string Ended = "Tournament has ended.", NotFound = "Tournament not found.", NoMoreJoins = "Tournament is not active and cannot accept new joins.";
    const int MostRecords = 100;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(40);

    static NakamaClientManager Manager => Run.Current.Get<NakamaClientManager>();

    public static async Task<bool> Connect() => (await Call("RT: Failed To Find Session", (_, _) => Task.FromResult(true))).Value;

    public static async Task<Standing?> Write(string group, int score) => (await Call("RT: Failed To Increase Score", async (client, session) =>
        await NakamaApi.Tournament.TournamentIncreaseScore(client, session, group, score, TournamentPref.Username, TournamentPref.Avatar) is { } record
            ? new Standing(Number(record.Score), Number(record.Rank)) : (Standing?)null)).Value;

    /// <returns>The server's words, or any others, where it failed.</returns>
    public static Task<(List<RaceRecord>? Value, string? Failure)> List(string group) => Call("Rocket Tournament:", async (client, session) =>
        (await NakamaApi.Tournament.TournamentListRecords(client, session, group, null, MostRecords)).Records.Select(Read).ToList());

    /// <returns>Null when they have joined.</returns>
    public static async Task<string?> Join(string group) => (await Call("RT: Tournament is not active and cannot accept new joins.", async (client, session) =>
    {
        await NakamaApi.Tournament.TournamentJoin(client, session, group);
        return true;
    })).Failure;

    /// <summary>Whether the group's ranks are final. Joining one's own group changes nothing, and the server lets it happen only until then.</summary>
    /// <param name="byThisClock">Counts where the group isn't known: the server was restored from a backup, or is another than the one of the race.</param>
    /// <returns>Null: it did not say.</returns>
    public static async Task<bool?> IsDecided(string group, bool byThisClock) =>
        await Join(group) switch { null => false, NoMoreJoins or Ended => true, NotFound => byThisClock, _ => null };

    /// <summary>Who has never finished a race is in the lowest. Null: it could not be read.</summary>
    public static async Task<int?> ReadNextLeague() => (await Call("RT:Read League Failed.", async (client, session) =>
        (int?)((await NakamaApi.Storage.ReadLeagueData(client, session))?.nextLeague ?? 1))).Value;

    public static async Task<bool> WriteLeague(int current, int next) => (await Call("RT: Update League Failed.", async (client, session) =>
        await NakamaApi.Storage.UpdateLeagueData(client, session, current, next) != null)).Value;

    /// <returns>The name of a group of that league with a free seat.</returns>
    public static Task<string?> Create(TournamentGeneratorInfo race, int league) => NakamaServerApi.CreateTournamentOnServer(new()
    {
        id = $"{race.TournamentNameTag}{race.TournamentNumber}_C{league}_", category = league,
        start_time = race.StartTime, end_time = race.EndTimeServer,
        duration = Math.Min(race.EndTimeServer, race.EndTimeLocal + (long)ContestTimes.LastScores.TotalSeconds) - race.StartTime,
        max_size = race.MaxUser, size = race.MaxUserSize, max_num_score = race.MaxScore, limit = race.Limit,
        sort = race.Sort, operatorType = race.Operator, join_required = race.JoinRequired, reset = race.Reset,
    });

    static async Task<(T? Value, string? Failure)> Call<T>(string report, Func<IClient, ISession, Task<T>> call)
    {
        try { return (await WithSession(call).WaitAsync(patience, Run.Current.Clock), null); }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            if (e.Message.Contains("Auth token invalid", StringComparison.Ordinal)) Manager.ResetSession();
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, report + e.Message);
            return (default, e.Message);
        }
    }

    static async Task<T> WithSession<T>(Func<IClient, ISession, Task<T>> call) =>
        await call(Manager.GetClient(), await Manager.ReadySession() ?? throw new HttpRequestException("There is no session."));

    static int Number(string? digits) => long.TryParse(digits, CultureInfo.InvariantCulture, out long number) ? (int)Math.Clamp(number, 0, int.MaxValue) : 0;

    static RaceRecord Read(IApiLeaderboardRecord record)
    {
        var (name, avatar) = ReadMetadata(record.Metadata);
        return new(record.Username ?? "", string.IsNullOrWhiteSpace(name) ? record.Username ?? "" : name, avatar, Math.Max(1, Number(record.Rank)), Number(record.Score));
    }

    /// <summary>Another player wrote it: what can't be read counts as empty.</summary>
    internal static (string? Name, string? Avatar) ReadMetadata(string? json)
    {
        try { return JsonNode.Parse(json ?? "") is JsonObject said ? ((said["un"] as JsonValue)?.ToString(), (said["av"] as JsonValue)?.ToString()) : default; }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidOperationException) { return default; }
    }
}
