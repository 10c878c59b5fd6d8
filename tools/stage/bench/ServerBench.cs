using System.Diagnostics;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>
/// Measures how fast the server answers fifty players at once, when every fifth request uploads a save. Also measures how long it takes to
/// make a new server.
/// </summary>
static class ServerBench
{
    public const string Row = "server";

    const int PlayerCount = 50, RequestsEach = 100, NewServerCount = 41;

    public static object Measure()
    {
        using var folder = new TempFolder();
        using var server = World.Open(folder, TimeProvider.System);
        using var listener = new NetworkListener(server, new("http://127.0.0.1:0"));

        // The players sign in one after the other, because the server refuses too many sign-ins at the same time.
        var players = new List<HttpClient>();
        for (int number = 0; number < PlayerCount; number++)
        {
            var signIn = SignIn(listener.Address, number);
            players.Add(WaitFor(signIn));
        }

        long start = Stopwatch.GetTimestamp();
        var requestsOfPlayers = WaitFor(Task.WhenAll(players.Select(SendRequests)));
        var requests = requestsOfPlayers.SelectMany(requestsOfPlayer => requestsOfPlayer).ToList();
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        var requestTimes = requests.Select(request => request.Milliseconds).Order();
        var newServerTimes = Enumerable.Range(0, NewServerCount).Select(TimeNewServerWithSignUp).Order();
        double medianOfNewServers = newServerTimes.ElementAt(NewServerCount / 2);
        return new Dictionary<string, double>
        {
            ["requests a second"] = Math.Round(requests.Count / seconds),
            ["95 in 100 within, ms"] = Math.Round(requestTimes.ElementAt(requests.Count * 95 / 100), 1),
            ["failed"] = requests.Count(request => !request.IsSuccess),
            ["a world with a sign-up, ms"] = Math.Round(medianOfNewServers, 1),  // a world is a server
        };
    }

    static T WaitFor<T>(Task<T> task) => task.GetAwaiter().GetResult();

    static async Task<HttpClient> SignIn(Uri server, int number)
    {
        var client = new HttpClient { BaseAddress = new(server, Routes.Api) };
        var signedUp = await Ask(client, "player/signup/", new { device_id = "bench" });  // each sign-up makes another player
        client.DefaultRequestHeaders.Authorization = new("Bearer", signedUp["credentials"]!["access"]!.GetValue<string>());

        // Gives the player an account with a name and a password. The server only stores the saves of players who have one. The address
        // begins with a slash because it isn't below Routes.Api.
        var identity = await Ask(client, "/identity/new", new { account_name = $"bench{number}", password = "benchbench" });
        await Ask(client, "player/update/email/", new { social_token = identity["token"]!.GetValue<string>() });
        return client;
    }

    /// <returns>How long each request of this player took.</returns>
    static async Task<List<(double Milliseconds, bool IsSuccess)>> SendRequests(HttpClient client)
    {
        using var clientToClose = client;  // closes it when the last request is done
        var results = new List<(double, bool)>();
        for (int i = 0; i < RequestsEach; i++)
        {
            long start = Stopwatch.GetTimestamp();

            // Each fifth request uploads a save of 30,000 letters, always another text. The others ask for an event that doesn't exist.
            bool isUpload = i % 5 == 0;
            using var answer = await (isUpload
                ? client.PostAsJsonAsync("player/update/data/", new { save_data = new string((char)('a' + i / 5), 30_000) })
                : client.GetAsync("event/?event_name=none"));
            results.Add((Stopwatch.GetElapsedTime(start).TotalMilliseconds, answer.IsSuccessStatusCode));
        }
        return results;
    }

    static async Task<JsonNode> Ask(HttpClient client, string route, object body)
    {
        using var answer = await client.PostAsJsonAsync(route, body);
        return (await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonNode>())!;
    }

    /// <summary>Makes a new server, and signs a player up.</summary>
    /// <returns>How many milliseconds that took.</returns>
    static double TimeNewServerWithSignUp(int seed)
    {
        long start = Stopwatch.GetTimestamp();
        using var server = World.Simulated(TimeProvider.System, seed);
        Players.SignIn(server, Players.Add(server, "bench"));
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
