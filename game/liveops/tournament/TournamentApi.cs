using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.LiveOps;

/// <summary>
/// The requests to the server of the Champions' Contest, which also stores the players' names and avatars. The server calls each contest a
/// challenge. If a request fails, the method returns a failure instead of throwing.
/// </summary>
public static class TournamentApi
{
    // Values of TournamentAnswer.Failure: why the server refused a request. NoReply: it sent no reply that the game can read.
    public const string Finished = "challenge-finished_exception", TooSoon = "player-update-sooner-than-config",
        Banned = "player-banned-for-this-packageName", ClaimedBefore = "player_claimed_before", InvalidName = "invalid_challenge_name",
        NotFound = "not_found", NotFinished = "challenge-not-finished", NoReply = "";

    const string MarketName = "all-markets", Envirment = "prod";

    // The names of three requests in reports. If one of these requests fails, the report has another text than for other requests.
    const string LeaderboardName = "Loaderboard List", IncreaseScoreName = "IncScore ", AddUserName = "Add User";

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(40);

    static string MainTournamentServer => ServerAddresses.Current.Tournament;
    static string ContestServer => TournamentServerConfig.Current.BaseUrl is { Length: > 0 } address ? address : MainTournamentServer;
    static string PackageName => BuildInfo.GetDefault().packagename;

    public static async Task<TournamentAnswer<ResponseLeaderBoard>> LeaderboardData(string? challengeName, int limit)
    {
        var answer = await Call<ResponseLeaderBoard>(LeaderboardName, MainTournamentServer, "/leader-board/score-with-player-data",
            Body("challengeName", challengeName, ("limit", limit)));
        return answer.Failure == NoReply ? answer with { Failure = null } : answer;  // callers expect null here
    }

    public static Task<TournamentAnswer<ResponseProfile>> SetUsername(string username) =>
        Call<ResponseProfile>("Set Username", MainTournamentServer, "/player/set-username", Body("username", username));

    public static Task<TournamentAnswer<ResponseProfile>> SetAvatar(string avatar) =>
        Call<ResponseProfile>("Set Avatar", MainTournamentServer, "/player/set-avatar", Body("avatar", avatar));

    public static Task<TournamentAnswer<ResponseChallengeScore>> IncreaseScore(string? challengeName, int score) =>
        Call<ResponseChallengeScore>(IncreaseScoreName, ContestServer, "/player/challenge/inc-score",
            Body("challengeName", challengeName, ("score", score)));

    public static Task<TournamentAnswer<RewardContent>> Claim(string? challengeName) =>
        Call<RewardContent>("Claim", ContestServer, "/player/challenge/update/claim", Body("challengeName", challengeName));

    public static Task<TournamentAnswer<ResponseChallengeScore>> AddUserChallenge(string challengeName) =>
        Call<ResponseChallengeScore>(AddUserName, ContestServer, "/player/challenge/add", Body("challengeName", challengeName));

    public static Task<TournamentAnswer<List<ResponseChallengeInfo>>> GetTournament(string type) =>
        Call<List<ResponseChallengeInfo>>("challenge  Get All", ContestServer,
            $"/challenge/get-all?isActive=True&packageName={Escaped(PackageName)}&type={Escaped(type)}");

    public static Task<TournamentAnswer<ResponseChallengePlayer>> GetPlayerTournament() =>
        Call<ResponseChallengePlayer>("player Get All", ContestServer,
            $"/player/challenge/get-all?packageName={Escaped(PackageName)}&env={Envirment}&market={MarketName}"
            + $"&globalUniqueId={Escaped(TournamentPref.GetUserId())}");

    static string Escaped(string text) => Uri.EscapeDataString(text);

    /// <param name="number">A further value of the body, if the request has one.</param>
    static JsonObject Body(string key, string? value, (string Key, int Value)? number = null)
    {
        var body = new JsonObject
        {
            ["packageName"] = PackageName,
            ["env"] = Envirment,
            ["market"] = MarketName,
            [key] = value,
            ["globalUniqueId"] = TournamentPref.GetUserId(),
        };
        if (number is { } furtherValue) body[furtherValue.Key] = furtherValue.Value;
        return body;
    }

    /// <param name="requestName">Names the request in reports of failures, such as "End Tournament Add User: Server Error: …".</param>
    /// <param name="body">Null for a GET request.</param>
    static async Task<TournamentAnswer<T>> Call<T>(string requestName, string server, string path, JsonObject? body = null) where T : class
    {
        WebAnswer? reply = null;
        try
        {
            reply = await Send(ServerAddresses.Of(server.TrimEnd('/') + path), body);
            var envelope = StoredJson.Read<JsonNode>(reply.Text) as JsonObject;
            string message = envelope?["msg"]?.ToString() ?? throw new JsonException("The reply has no \"msg\".");
            if (reply.IsSuccess && message.Equals("ok", StringComparison.OrdinalIgnoreCase))
            {
                string data = envelope["data"]?.ToJsonString() ?? "null";
                return new(true, StoredJson.Read<T>(data, refuseNullItems: true), null);
            }

            ReportFailure($"{requestName}: Server Error: {reply.Text}");
            // For an unknown contest, the server may send a success status with an empty message.
            bool isContestUnknown = reply.IsSuccess && string.IsNullOrWhiteSpace(message);
            return new(false, null, isContestUnknown ? NotFound : message);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException or UriFormatException)
        {
            string error = DescribeError(requestName, e, reply);  // for example ": Network Error: Connection refused"
            ReportFailure(requestName + error);
            return new(false, null, NoReply);
        }
    }

    /// <param name="reply">The reply that couldn't be read. Null if none came.</param>
    static string DescribeError(string requestName, Exception error, WebAnswer? reply) => requestName switch
    {
        LeaderboardName => $":{reply?.Text}",
        IncreaseScoreName when reply != null => $": Server Error: {reply.Text}",
        IncreaseScoreName => $": Network Error: {error.Message}",
        AddUserName => $" :{error.Message} St: {error.StackTrace}",
        _ => $":{error.Message} St: {error.StackTrace}",
    };

    static async Task<WebAnswer> Send(Uri address, JsonObject? body)
    {
        using var request = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, address);
        if (body != null) request.Content = new StringContent(body.ToJsonString(), Encoding.UTF8, "application/json");
        return await Run.Current.Get<Web>().Send(request, timeout);
    }

    static void ReportFailure(string description) =>
        Run.Current.Get<EventJournal>().Add(new("GameAnalytics", "Info", $"End Tournament {description}"));
}
