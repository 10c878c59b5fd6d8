using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Wemble.Online;

/// <summary>Asks the game server's own function for a tournament with a free seat.</summary>
public static class NakamaServerApi
{
    const string Failed = "Server Api createtournamentwhenhasvacancy Failed: ";

    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(15);

    /// <summary>The tournament that is wanted. The server reads the members in this order; times are Unix seconds.</summary>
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

    public static void CreateTournamentOnServer(ModelNakamaTournamentPayload wanted, Action<string> onSuccess, Action onFailed)
    {
        async Task Tell()
        {
            if (await CreateTournamentOnServer(wanted) is { } id) onSuccess(id);
            else onFailed();
        }

        Run.Current.Watch(Tell(), "opening a tournament");
    }

    /// <returns>The id of the tournament to join; null where there is none.</returns>
    public static async Task<string?> CreateTournamentOnServer(ModelNakamaTournamentPayload wanted)
    {
        var run = Run.Current;
        string json = StoredJson.WriteWithNulls(wanted);
        run.Note($"RT: Send Create Request. Tournament Request Body:{json}");
        try
        {
            var address = ServerAddresses.Of(NakamaClientManager.GetClientManager().GetConfig().CreateUrl);
            if (!NetUtil.IsReachable(address)) throw new HttpRequestException("There is no network.");
            string answer = await run.Get<Web>().PostJson(address, StoredJson.Write(json), longestWait);
            if (StoredJson.Read<JsonNode>(answer) is JsonObject reply && reply["payload"] is { } id) return id.ToString();
            RemoteEntry.ReportError(Failed + answer);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or System.Text.Json.JsonException)
        {
            run.Note($"err m: {e.Message}");
            RemoteEntry.ReportError($"{Failed}{e.Message} St: {e.StackTrace}");
        }
        return null;
    }
}
