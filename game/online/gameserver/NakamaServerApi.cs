using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Wemble.Online;

/// <summary>
/// Asks the game server for a tournament that still has room for the player. If there is none, the server creates one.
/// </summary>
public static class NakamaServerApi
{
    const string FailureText = "Server Api createtournamentwhenhasvacancy Failed: ";

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(15);

    /// <summary>
    /// Describes the tournament that the player wants to join. The members must stay in this order for the server. Times are Unix seconds.
    /// </summary>
    public sealed class ModelNakamaTournamentPayload
    {
        public string? id { get; init; }
        public string sort { get; init; } = "desc";
        [JsonPropertyName("operator")] public string operatorType { get; init; } = "incr";
        public string reset { get; init; } = "";
        public string title => "Rocket Tournament";
        public string description => "";
        public int category { get; init; } = 1;
        public int category_start => category;
        public int category_end => category;
        public long start_time { get; init; }
        public long end_time { get; init; }
        public long duration { get; init; }
        public int max_size { get; init; } = 50;
        public int size { get; init; } = 50;
        public int max_num_score { get; init; } = 10000;
        public bool join_required { get; init; } = true;
        public int limit { get; init; } = 100;
    }

    public static void CreateTournamentOnServer(ModelNakamaTournamentPayload tournament, Action<string> onSuccess, Action onFailed)
    {
        async Task CreateAndCallBack()
        {
            string? id = await CreateTournamentOnServer(tournament);
            if (id != null) onSuccess(id);
            else onFailed();
        }

        Run.Current.Watch(CreateAndCallBack(), "opening a tournament");
    }

    /// <returns>The id of the tournament to join. Null if the request failed.</returns>
    public static async Task<string?> CreateTournamentOnServer(ModelNakamaTournamentPayload tournament)
    {
        var run = Run.Current;
        string json = StoredJson.WriteWithNulls(tournament);
        run.Note($"RT: Send Create Request. Tournament Request Body:{json}");
        try
        {
            var address = ServerAddresses.Of(NakamaClientManager.GetClientManager().GetConfig().CreateUrl);
            if (!NetUtil.IsReachable(address)) throw new HttpRequestException("There is no network.");

            // The server's function expects a JSON string that contains the JSON of the tournament.
            string answer = await run.Get<Web>().PostJson(address, StoredJson.Write(json), timeout);
            var reply = StoredJson.Read<JsonNode>(answer) as JsonObject;
            var id = reply?["payload"];
            if (id != null) return id.ToString();
            RemoteEntry.ReportError(FailureText + answer);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or System.Text.Json.JsonException)
        {
            run.Note($"err m: {e.Message}");
            RemoteEntry.ReportError($"{FailureText}{e.Message} St: {e.StackTrace}");
        }
        return null;
    }
}
