using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Nakama;
using Wemble.AdsAnalytics;
using Wemble.Online;

namespace Wemble.Tournaments;

/// <summary>One row of a group's ranking.</summary>
/// <param name="AccountName">The user name on the game server. <c>Name</c> is the one that the player has chosen.</param>
sealed record RaceRecord(string AccountName, string Name, string? Avatar, int Rank, int Score)
{
    public bool IsOwn => AccountName != "" && AccountName == RocketTournamentPref.Username;
}

/// <summary>
/// Sends the Rocket Race's requests to the game server. Errors and timeouts are returned, not thrown. If the server rejects the session,
/// the next request uses a new one.
/// </summary>
static class RaceServer
{
    // The server's error messages.
    public const string Ended = "Tournament has ended.", NotFound = "Tournament not found.",
        NoMoreJoins = "Tournament is not active and cannot accept new joins.";
    const int MaxRecords = 100;

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(40);

    static NakamaClientManager Manager => Run.Current.Get<NakamaClientManager>();

    /// <returns>True if the game has a valid session on the server.</returns>
    public static async Task<bool> Connect()
    {
        var manager = NakamaClientManager.GetClientManager();  // looks for a stored session, and otherwise asks the server for one
        if (!manager.HasSession())
            GameAnalytics.NewErrorEvent(ErrorSeverity.Info, "RT: Failed To Find Session Try To Create New Session");

        // SendRequest waits for the session, and that is all we need here.
        var reply = await SendRequest(errorReport: null, (_, _) => Task.FromResult(true));
        return reply.Value;
    }

    /// <returns>The player's new score and rank. Null if the request failed.</returns>
    public static async Task<Standing?> SendPoints(string group, int points)
    {
        // 0 points only read the rank.
        string errorReport = points == 0 ? "RT: Update Current Rank{0}" : "RT: Failed To Increase Score{0}";
        var reply = await SendRequest(errorReport, async (client, session) =>
        {
            var record = await NakamaApi.Tournament.TournamentIncreaseScore(client, session, group, points, TournamentPref.Username,
                TournamentPref.Avatar);
            return record == null ? null : new Standing(ParseNumber(record.Score), ParseNumber(record.Rank));
        });
        return reply.Value;
    }

    /// <returns>The group's ranking, or the error message.</returns>
    public static async Task<(List<RaceRecord>? Value, string? Failure)> ListRecords(string group)
    {
        var reply = await SendRequest(errorReport: null, async (client, session) =>
        {
            var table = await NakamaApi.Tournament.TournamentListRecords(client, session, group, null, MaxRecords);
            return table.Records.Select(ReadRecord).ToList();
        });
        if (reply.Failure != null) Run.Current.Note($"Rocket Tournament:{reply.Failure}");
        return reply;
    }

    /// <param name="reportsRefusal">False if the caller expects a refusal. It is no error then.</param>
    /// <returns>The error message. Null if the player has joined.</returns>
    public static async Task<string?> JoinGroup(string group, bool reportsRefusal = true)
    {
        // SendRequest only reports errors if it gets a text for the report.
        string? errorReport = reportsRefusal ? "RT: Tournament is not active and cannot accept new joins.{0}" : null;
        var reply = await SendRequest(errorReport, async (client, session) =>
        {
            await NakamaApi.Tournament.TournamentJoin(client, session, group);
            return true;
        });
        return reply.Failure;
    }

    /// <summary>
    /// Finds out whether the group's ranks are final, by joining the group again. This changes nothing for a player who is already in it,
    /// and the server refuses it once the ranks are final.
    /// </summary>
    /// <param name="answerIfServerLostGroup">Returned if the server has lost the group, for example after a restore from a backup.</param>
    /// <returns>Null if the server didn't answer.</returns>
    public static async Task<bool?> AskWhetherRanksAreFinal(string group, bool answerIfServerLostGroup)
    {
        string? refusal = await JoinGroup(group, reportsRefusal: false);
        return refusal switch
        {
            null => false,
            NoMoreJoins or Ended => true,
            NotFound => answerIfServerLostGroup,
            _ => null,
        };
    }

    /// <param name="errorReport">See <see cref="SendRequest"/>.</param>
    /// <returns>The league of the player's next race, or 1 if they have never finished one. Null if it couldn't be read.</returns>
    public static async Task<int?> ReadNextLeague(string? errorReport = null)
    {
        var reply = await SendRequest(errorReport, async (client, session) =>
        {
            var stored = await NakamaApi.Storage.ReadLeagueData(client, session);
            return (int?)(stored?.nextLeague ?? 1);
        });
        return reply.Value;
    }

    public static async Task<bool> WriteLeague(int leagueInThisRace, int leagueInNextRace)
    {
        var reply = await SendRequest("RT: Update League Failed.", async (client, session) =>
        {
            var written = await NakamaApi.Storage.UpdateLeagueData(client, session, leagueInThisRace, leagueInNextRace);
            return written != null;
        });
        return reply.Value;
    }

    /// <returns>The name of a group in this league with a free place. The server creates one if necessary.</returns>
    public static Task<string?> FindGroup(TournamentGeneratorInfo race, int league)
    {
        // The server keeps the ranking until EndTimeServer. Scores count until shortly after EndTimeLocal, the end that players see.
        long lastScoreTime = race.EndTimeLocal + (long)ContestTimes.LateScorePeriod.TotalSeconds;
        long scoresEnd = Math.Min(race.EndTimeServer, lastScoreTime);
        return NakamaServerApi.CreateTournamentOnServer(new()
        {
            id = $"{race.TournamentNameTag}{race.TournamentNumber}_C{league}_",  // the server adds the group's number
            category = league,
            start_time = race.StartTime,
            end_time = race.EndTimeServer,
            duration = scoresEnd - race.StartTime,

            // The other settings of the race are passed on as they are.
            max_size = race.MaxUser,
            size = race.MaxUserSize,
            max_num_score = race.MaxScore,
            limit = race.Limit,
            sort = race.Sort,
            operatorType = race.Operator,
            join_required = race.JoinRequired,
            reset = race.Reset,
        });
    }

    /// <summary>Sends a request to the server, using the player's session.</summary>
    /// <param name="errorReport">The text that reports an error. {0} stands for the error message. Null: errors aren't reported.</param>
    /// <returns>The reply, or the error message.</returns>
    static async Task<(T? Value, string? Failure)> SendRequest<T>(string? errorReport, Func<IClient, ISession, Task<T>> call)
    {
        try
        {
            var value = await WithSession(call).WaitAsync(timeout, Run.Current.Clock);
            return (value, null);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            if (e.Message.Contains("Auth token invalid", StringComparison.Ordinal)) Manager.ResetSession();
            if (errorReport != null) GameAnalytics.NewErrorEvent(ErrorSeverity.Info, ContestParts.Format(errorReport, e.Message));
            return (default, e.Message);
        }
    }

    static async Task<T> WithSession<T>(Func<IClient, ISession, Task<T>> call)
    {
        var client = Manager.GetClient();
        var session = await Manager.ReadySession() ?? throw new HttpRequestException("There is no session.");
        return await call(client, session);
    }

    /// <summary>The server sends numbers as text. Invalid numbers count as 0.</summary>
    static int ParseNumber(string? digits)
    {
        bool isNumber = long.TryParse(digits, CultureInfo.InvariantCulture, out long number);
        return isNumber ? (int)Math.Clamp(number, 0, int.MaxValue) : 0;
    }

    static RaceRecord ReadRecord(IApiLeaderboardRecord record)
    {
        string accountName = record.Username ?? "";
        var (name, avatar) = ReadMetadata(record.Metadata);
        if (string.IsNullOrWhiteSpace(name)) name = accountName;
        return new(accountName, name, avatar, Math.Max(1, ParseNumber(record.Rank)), ParseNumber(record.Score));
    }

    /// <summary>Reads a player's name and avatar from the JSON text that their game has sent. Invalid text counts as empty.</summary>
    internal static (string? Name, string? Avatar) ReadMetadata(string? json)
    {
        try
        {
            if (JsonNode.Parse(json ?? "") is not JsonObject metadata) return default;
            string? name = (metadata["un"] as JsonValue)?.ToString();
            string? avatar = (metadata["av"] as JsonValue)?.ToString();
            return (name, avatar);
        }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidOperationException)
        {
            return default;
        }
    }
}
