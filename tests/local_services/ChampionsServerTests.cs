using System.Text.Json.Nodes;

namespace Wemble.Tests.LocalServices;

public sealed class ChampionsServerTests : IDisposable
{
    readonly TestServer server = new();
    readonly string week;

    public ChampionsServerTests()
    {
        week = (string)server.Get("/challenge/get-all?type=END_LEVEL_USER").Json["data"]![0]!["name"]!;
        Ask("/player/challenge/add", "device-a");
    }

    public void Dispose() => server.Dispose();

    JsonNode Ask(string path, string id, int score = 0, string? name = null) =>
        server.Post(path, new { globalUniqueId = id, challengeName = name ?? week, score, username = name, limit = 1000 }).Json;

    [Theory]
    [InlineData("inc-score", 0, 0, null, "player-update-sooner-than-config")]
    [InlineData("inc-score", 10_000_000, 0, null, "player-update-sooner-than-config")]
    [InlineData("inc-score", 5, 7, null, "challenge-finished_exception")]
    [InlineData("inc-score", 5, 0, "champions-99999", "invalid_challenge_name")]
    [InlineData("update/claim", 0, 0, null, "challenge-not-finished")]
    [InlineData("update/claim", 0, 7, null, "ok")]
    public void EachRefusalHasItsOwnMessage(string call, int score, int daysLater, string? name, string key)
    {
        server.Clock.Shift(TimeSpan.FromDays(daysLater));
        Assert.Equal(key, (string?)Ask($"/player/challenge/{call}", "device-a", score, name)["msg"]);
    }

    [Fact]
    public void FirstPlayerWithAScoreLeadsAndIdsOfOthersStayHidden()
    {
        Ask("/player/challenge/add", "device-b");
        Assert.Equal("Mallory", (string?)Ask("/player/set-username", "device-b", name: "\uE000Mal\u202Elory")["data"]!["username"]);
        Ask("/player/challenge/inc-score", "device-b", 900);
        server.Clock.Shift(TimeSpan.FromMinutes(1));
        Assert.Equal(2, (int)Ask("/player/challenge/inc-score", "device-a", 900)["data"]!["position"]!);
        Assert.Equal(900, (int)Ask("/player/challenge/add", "device-a")["data"]!["score"]!);
        Assert.DoesNotContain("device-b", Ask("/leader-board/score-with-player-data", "device-a").ToJsonString());
        server.World.InTransaction(db => db.Run($"update champions set banned = 1"));
        Assert.Equal("player-banned-for-this-packageName", (string?)Ask("/player/challenge/inc-score", "device-a", 1)["msg"]);
    }

    /// <summary>This happens if the server was restored from a backup that is older than the player's entry.</summary>
    [Fact]
    public void PlayerWithoutAnEntryGetsTheListOfPrizesOnce()
    {
        // A claim that comes too soon must not end the contest for the player.
        Assert.Equal("challenge-not-finished", (string?)Ask("/player/challenge/update/claim", "device-b")["msg"]);
        server.Clock.Shift(TimeSpan.FromDays(7));
        string[] answers = ["ok", "player_claimed_before"];
        Assert.Equal(answers, answers.Select(_ => (string?)Ask("/player/challenge/update/claim", "device-b")["msg"]));
        var table = Ask("/leader-board/score-with-player-data", "device-b")["data"]!;
        Assert.Equal(0, (int)table["position"]!);  // the game then keeps the last rank that it has received
        Assert.DoesNotContain("device-b", table.ToJsonString());
    }

    /// <summary>A win brings 9.2 cups on average.</summary>
    [Theory]
    [InlineData(8, 12, 19)]
    [InlineData(16, 1, 1)]
    public void AveragePlayerEndsAboutFifteenth(int levelsADay, int best, int worst)
    {
        Ask("/player/challenge/inc-score", "device-a", (int)(levelsADay * 7 * 9.2));
        server.Clock.Shift(TimeSpan.FromDays(7));
        Assert.InRange((int)Ask("/leader-board/score-with-player-data", "device-a")["data"]!["position"]!, best, worst);
    }
}
