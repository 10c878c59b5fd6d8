using System.Diagnostics;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>The server: what a new world costs, and how it bears fifty players over a socket, every fifth request a save.</summary>
static class ServerBench
{
    public const string Row = "server";

    const int PlayerCount = 50, RequestsEach = 100;

    public static object Measure()
    {
        using var folder = new TempFolder();
        using var world = World.Open(folder, TimeProvider.System);
        using var door = new NetworkDoor(world, new("http://127.0.0.1:0"));
        // One after the other: the server lets nobody have all its processors for passwords.
        var players = Enumerable.Range(0, PlayerCount).Select(number => OfAll([SignedIn(door.Address, number)])[0]).ToList();
        long start = Stopwatch.GetTimestamp();
        var all = OfAll(players.Select(Play)).SelectMany(each => each).ToList();
        return new Dictionary<string, double>
        {
            ["requests a second"] = Math.Round(all.Count / Stopwatch.GetElapsedTime(start).TotalSeconds),
            ["95 in 100 within, ms"] = Math.Round(all.Select(it => it.Milliseconds).Order().ElementAt(all.Count * 95 / 100), 1),
            ["failed"] = all.Count(it => !it.IsSuccess),
            ["a world with a sign-up, ms"] = Math.Round(Enumerable.Range(0, 41).Select(NewWorld).Order().ElementAt(20), 1),
        };
    }

    static T[] OfAll<T>(IEnumerable<Task<T>> tasks) => Task.Run(() => Task.WhenAll(tasks)).GetAwaiter().GetResult();

    static async Task<HttpClient> SignedIn(Uri server, int number)
    {
        var client = new HttpClient { BaseAddress = new(server, Routes.Api) };
        var signedUp = await Ask(client, "player/signup/", new { device_id = "bench" });
        client.DefaultRequestHeaders.Authorization = new("Bearer", signedUp["credentials"]!["access"]!.GetValue<string>());
        var identity = await Ask(client, "/identity/new", new { account_name = $"bench{number}", password = "benchbench" });  // only whoever has one saves here
        await Ask(client, "player/update/email/", new { social_token = identity["token"]!.GetValue<string>() });
        return client;
    }

    static async Task<List<(double Milliseconds, bool IsSuccess)>> Play(HttpClient client)
    {
        using var player = client;
        var results = new List<(double, bool)>();
        for (int i = 0; i < RequestsEach; i++)
        {
            long start = Stopwatch.GetTimestamp();
            using var answer = await (i % 5 == 0 ? client.PostAsJsonAsync("player/update/data/", new { save_data = new string((char)('a' + i / 5), 30_000) }) : client.GetAsync("event/?event_name=none"));
            results.Add((Stopwatch.GetElapsedTime(start).TotalMilliseconds, answer.IsSuccessStatusCode));
        }
        return results;
    }

    static async Task<JsonNode> Ask(HttpClient client, string route, object body)
    {
        using var answer = await client.PostAsJsonAsync(route, body);
        return (await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonNode>())!;
    }

    static double NewWorld(int seed)
    {
        long start = Stopwatch.GetTimestamp();
        using var world = World.Simulated(TimeProvider.System, seed);
        Players.SignIn(world, Players.Add(world, "bench"));
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
