using System.Text.Json.Nodes;

namespace Wemble.Tests.LocalServices;

/// <summary>A server and its players, who send requests without a game. The clock starts at ten in the morning.</summary>
sealed class TeamServer : IDisposable
{
    /// <summary>Ids of teams that the server creates itself.</summary>
    public const string Tea = "1", Owls = "6", Twenty = "7", Seeds = "8";

    public TestServer Server { get; } = new(new DateTimeOffset(2026, 3, 2, 10, 0, 0, TimeSpan.Zero));

    /// <summary>A player who has signed up.</summary>
    public sealed class Member(TestServer server, string name, int level)
    {
        readonly string refresh = server.Post("player/signup/", new { device_id = name }).StringAt("credentials", "refresh");

        public string Id => field ??= Get("player/info/").StringAt("id");
        string Token => server.Post("player/token/refresh/", new { refresh }).StringAt("credentials", "access");

        public Member WithNameAndLevel()
        {
            PostOk("player/update/", new { profile_name = name });
            PostOk("player/update/level/", new { level });
            return this;
        }

        public TestServer.Answer Get(string path) => server.Get(path, Token);
        public TestServer.Answer Post(string path, object? body = null) => server.Post(path, body, Token);

        /// <summary>Sends a request that must succeed.</summary>
        public TestServer.Answer PostOk(string path, object? body = null)
        {
            var answer = Post(path, body);
            Assert.True(answer.Status == 200, $"{path}: {answer.Text}");
            return answer;
        }

        /// <returns>The id of the new team.</returns>
        public string FoundTeam(string team, bool isPrivate = false, int minLevel = 33) =>
            PostOk("team/", TeamSettings(team, isPrivate, minLevel)).StringAt("id");

        /// <returns>The server's code for what has happened.</returns>
        public int Join(string team) => (int)PostOk("team/request/join/", new { team_id = team }).Json["code"]!;
        public JsonNode[] List(string path, string member) => [.. Get(path).Json[member]!.AsArray().Select(one => one!)];
        public JsonNode[] Chat(string? type = null) =>
            [.. List("chat/", "chats").Where(line => type == null || (string)line["type"]! == type)];
        public JsonNode[] Buckets =>
            [.. Get("player/heart/inbox/").Json["inbox_donated_hearts"]!["buckets"]!.AsArray().Select(one => one!)];
        public int Lives => Buckets.Sum(bucket => bucket["donors"]!.AsArray().Count);
    }

    /// <summary>What a request sends to found or change a team.</summary>
    public static object TeamSettings(string? name, bool isPrivate = false, int minLevel = 33, string description = "") =>
        new { avatar = "1,2", name, description, min_level_to_join = minLevel, is_private = isPrivate };

    public Member Player(string name, int level = 40) => new Member(Server, name, level).WithNameAndLevel();
    public void PassMinutes(double minutes) => Server.Clock.Shift(TimeSpan.FromMinutes(minutes));
    public void Dispose() => Server.Dispose();
}
