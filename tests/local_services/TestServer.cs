using System.Text;
using System.Text.Json.Nodes;
using Wemble.LocalServices;

namespace Wemble.Tests.LocalServices;

/// <summary>
/// A server without a game: requests go straight into the pipeline. For a game with a server see <c>run.WithServer()</c>.
/// </summary>
sealed class TestServer : IDisposable
{
    public sealed record Answer(int Status, string Text)
    {
        public JsonNode Json => JsonNode.Parse(Text)!;

        /// <summary>The text at this path of property names.</summary>
        public string StringAt(params string[] path) => path.Aggregate(Json, (node, name) => node[name]!).GetValue<string>();
    }

    public TestServer(DateTimeOffset? now = null, TimeZoneInfo? zone = null)
    {
        Clock = new(now ?? new RunSetup().StartsAt, zone ?? TimeZoneInfo.Utc);
        World = World.Simulated(Clock);
    }

    /// <summary>A test can shift the clock to let time pass.</summary>
    public Clock Clock { get; }
    public World World { get; }

    /// <returns>A new player's access token.</returns>
    public string SignUp() => Post("player/signup/", new { device_id = "device" }).StringAt("credentials", "access");

    public Answer Get(string path, string? token = null) => Send("GET", path, null, token);

    /// <param name="body">Strings are sent unchanged, other objects as JSON.</param>
    public Answer Post(string path, object? body = null, string? token = null) => Send("POST", path, body, token);

    public Answer Send(string method, string path, object? body, string? token)
    {
        var address = new Uri(new(Web.BuiltInAddress, Routes.Api), path);
        Dictionary<string, string> headers = token == null ? [] : new() { ["Authorization"] = $"Bearer {token}" };
        byte[] bytes = Encoding.UTF8.GetBytes(body as string ?? (body == null ? "" : Json.Write(body)));
        var reply = Pipeline.Answer(World, new(method, address.AbsolutePath, address.Query, headers, bytes));
        return new(reply.Status, Encoding.UTF8.GetString(reply.Body));
    }

    public void Dispose() => World.Dispose();
}
