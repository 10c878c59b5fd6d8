using System.Text.Json.Nodes;

namespace Wemble.Tests.LocalServices;

/// <summary>A server with players who only send requests. It is ten in the morning.</summary>
sealed class TeamServer : IDisposable
{
    public const string Tea = "1", Owls = "6", Twenty = "7", Seeds = "8";

    public TestServer Server { get; } = new(new DateTimeOffset(2026, 3, 2, 10, 0, 0, TimeSpan.Zero));

    public sealed class Member(TestServer server, string name, int level)
    {
        readonly string refresh = server.Post("player/signup/", new { device_id = name }).Word("credentials", "refresh");

        public string Id => field ??= Get("player/info/").Word("id");
        string Token => server.Post("player/token/refresh/", new { refresh }).Word("credentials", "access");

        public Member Introduced()
        {
            Do("player/update/", new { profile_name = name });
            Do("player/update/level/", new { level });
            return this;
        }

        public TestServer.Answer Get(string path) => server.Get(path, Token);
        public TestServer.Answer Post(string path, object? body = null) => server.Post(path, body, Token);

        public TestServer.Answer Do(string path, object? body = null)
        {
            var answer = Post(path, body);
            Assert.True(answer.Status == 200, $"{path}: {answer.Text}");
            return answer;
        }

        public string Found(string team, bool isPrivate = false, int from = 33) => Do("team/", Wish(team, isPrivate, from)).Word("id");
        public int Join(string team) => (int)Do("team/request/join/", new { team_id = team }).Json["code"]!;
        public JsonNode[] List(string path, string member) => [.. Get(path).Json[member]!.AsArray().Select(one => one!)];
        public JsonNode[] Chat(string? type = null) =>
            [.. List("chat/", "chats").Where(line => type == null || (string)line["type"]! == type)];
        public JsonNode[] Buckets =>
            [.. Get("player/heart/inbox/").Json["inbox_donated_hearts"]!["buckets"]!.AsArray().Select(one => one!)];
        public int Lives => Buckets.Sum(bucket => bucket["donors"]!.AsArray().Count);
    }

    public static object Wish(string? name, bool isPrivate = false, int from = 33, string description = "") =>
        new { avatar = "1,2", name, description, min_level_to_join = from, is_private = isPrivate };

    public Member Player(string name, int level = 40) => new Member(Server, name, level).Introduced();
    public void Pass(double minutes) => Server.Clock.Shift(TimeSpan.FromMinutes(minutes));
    public void Dispose() => Server.Dispose();
}
