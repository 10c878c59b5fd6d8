using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.LiveOps;

/// <summary>The calls of the tournament's server, which also keeps names and faces. It knows the player by their id alone. None of them throws.</summary>
public static class TournamentApi
{
    public const string Finished = "challenge-finished_exception", TooSoon = "player-update-sooner-than-config",
        Banned = "player-banned-for-this-packageName", ClaimedBefore = "player_claimed_before", InvalidName = "invalid_challenge_name", NotFound = "not_found",
        NotFinished = "challenge-not-finished";

    const string MarketName = "all-markets", Envirment = "prod", Score = "IncScore ";

    static readonly TimeSpan patience = TimeSpan.FromSeconds(40);

    static string Host => ServerAddresses.Current.Tournament;
    static string Base => TournamentServerConfig.Current.BaseUrl is { Length: > 0 } address ? address : Host;
    static string PackageName => BuildInfo.GetDefault().packagename;

    public static async Task<TournamentAnswer<ResponseLeaderBoard>> LeaderboardData(string? challengeName, int limit)
    {
        var answer = await Call<ResponseLeaderBoard>("Loaderboard List", Host, "/leader-board/score-with-player-data", Body("challengeName", challengeName, ("limit", limit)));
        return answer.Failure == "" ? answer with { Failure = null } : answer;
    }

    public static Task<TournamentAnswer<ResponseProfile>> SetUsername(string username) =>
        Call<ResponseProfile>("Set Username", Host, "/player/set-username", Body("username", username));

    public static Task<TournamentAnswer<ResponseProfile>> SetAvatar(string avatar) => Call<ResponseProfile>("Set Avatar", Host, "/player/set-avatar", Body("avatar", avatar));

    public static Task<TournamentAnswer<ResponseChallengeScore>> IncreaseScore(string? challengeName, int score) =>
        Call<ResponseChallengeScore>(Score, Base, "/player/challenge/inc-score", Body("challengeName", challengeName, ("score", score)));

    public static Task<TournamentAnswer<RewardContent>> Claim(string? challengeName) =>
        Call<RewardContent>("Claim", Base, "/player/challenge/update/claim", Body("challengeName", challengeName));

    public static Task<TournamentAnswer<ResponseChallengeScore>> AddUserChallenge(string challengeName) =>
        Call<ResponseChallengeScore>("Add User", Base, "/player/challenge/add", Body("challengeName", challengeName));

    public static Task<TournamentAnswer<List<ResponseChallengeInfo>>> GetTournament(string type) => Call<List<ResponseChallengeInfo>>("challenge  Get All", Base,
        $"/challenge/get-all?isActive=True&packageName={Escaped(PackageName)}&type={Escaped(type)}");

    public static Task<TournamentAnswer<ResponseChallengePlayer>> GetPlayerTournament() => Call<ResponseChallengePlayer>("player Get All", Base,
        $"/player/challenge/get-all?packageName={Escaped(PackageName)}&env={Envirment}&market={MarketName}&globalUniqueId={Escaped(TournamentPref.GetUserId())}");

    static string Escaped(string text) => Uri.EscapeDataString(text);

    static JsonObject Body(string key, string? value, (string Key, int Value)? number = null)
    {
        var body = new JsonObject { ["packageName"] = PackageName, ["env"] = Envirment, ["market"] = MarketName, [key] = value, ["globalUniqueId"] = TournamentPref.GetUserId() };
        if (number is { } last) body[last.Key] = last.Value;
        return body;
    }

    /// <param name="what">In reports.</param>
    /// <param name="body">Null: it only asks.</param>
    static async Task<TournamentAnswer<T>> Call<T>(string what, string server, string path, JsonObject? body = null) where T : class
    {
        try
        {
            var reply = await Send(ServerAddresses.Of(server.TrimEnd('/') + path), body);
            var envelope = StoredJson.Read<JsonNode>(reply.Text) as JsonObject;
            string key = envelope?["msg"]?.ToString() ?? throw new JsonException("The reply has no \"msg\".");
            if (reply.IsSuccess && key.Equals("ok", StringComparison.OrdinalIgnoreCase)) return new(true, StoredJson.Read<T>(envelope["data"]?.ToJsonString() ?? "null", wholeLists: true), null);
            Complain($"End Tournament {what}: Server Error: {reply.Text}");
            return new(false, null, reply.IsSuccess && string.IsNullOrWhiteSpace(key) ? NotFound : key);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException or UriFormatException)
        {
            Complain(what == Score ? $"End Tournament {what}: Network Error: {e.Message}" : $"End Tournament {what}:{e.Message} St: {e.StackTrace}");
            return new(false, null, "");
        }
    }

    static async Task<WebAnswer> Send(Uri address, JsonObject? body)
    {
        using var request = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, address);
        if (body != null) request.Content = new StringContent(body.ToJsonString(), Encoding.UTF8, "application/json");
        return await Run.Current.Get<Web>().Send(request, patience);
    }

    static void Complain(string words) => Run.Current.Get<EventJournal>().Add(new("GameAnalytics", "Info", words));
}
