using System.Buffers.Text;
using System.Text;
using System.Text.RegularExpressions;
using Wemble.LocalServices;

namespace Wemble.Tests.LocalServices;

public sealed class FrameTests : InFolder
{
    readonly TestServer server = new();
    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    static string PathOf(Route route) => Regex.Replace(route.Path, "{[^}]*}", "1");

    [Fact]
    public void ProtectedRoutesRefuseWrongTokens()
    {
        string expired = server.SignUp();
        server.Clock.Shift(TimeSpan.FromHours(3));
        string deleted = server.SignUp();
        server.Post("player/delete_user/", token: deleted);
        var signedUp = server.Post("player/signup/", new { device_id = "device" });
        string unsigned = $"{Base64Url.EncodeToString("""{"alg":"none"}"""u8)}.{signedUp.StringAt("credentials", "access").Split('.')[1]}.";
        using var other = World.Simulated(server.Clock, seed: 2);
        string?[] wrong = [null, "x", expired, deleted, unsigned, signedUp.StringAt("credentials", "refresh"),
            Players.IssueToken(other, TokenKind.Access, Players.ByToken(server.World, TokenKind.Access, server.SignUp())!)];
        foreach (var route in Pipeline.AllRoutes.Where(route => route.Callers is Callers.Players or Callers.GameUsers))
            Assert.All(wrong, token => Assert.Equal(401, server.Send(route.Method, PathOf(route), "{}", token).Status));
    }

    /// <summary>A simulated server throws errors that a real one would answer with the status 500.</summary>
    [Fact]
    public void NoRouteCrashesOnAnInvalidBody()
    {
        foreach (var route in Pipeline.AllRoutes.Where(route => route.Callers is Callers.Players or Callers.Anyone))
        {
            foreach (string body in (string[])["", "{", "{}", "null", "[1]"])
                Assert.InRange(server.Send(route.Method, PathOf(route), body, server.SignUp()).Status, 200, 499);
            Assert.Equal(413, server.Send(route.Method, PathOf(route), new string(' ', route.MaxBodySize + 1), server.SignUp()).Status);
        }
        Assert.Equal(400, server.Post("player/signup/", "{}").Status);
    }

    /// <summary>Under Wine, an exception that passes through reflection would end the thread that also saves the game.</summary>
    [Fact]
    public void ARefusalIsNotThrownThroughReflection()
    {
        var route = new Route("GET", "/none", Callers.Anyone,
            (World world, string? word = null) => word == null ? throw Refusal.NotFound : world);
        var refusal = Assert.Throws<Refusal>(() =>
            route.Answer(server.World, new("GET", "/none", "", new Dictionary<string, string>(), []), null, []));
        Assert.DoesNotContain("System.Reflection", refusal.StackTrace);
    }

    [Fact]
    public void ResidentsWinTheSameLevelsHoweverTheirWinsAreQueried()
    {
        var (residents, from) = (server.World.Residents, server.World.Now);
        foreach (var who in residents.All.Take(20))
            Assert.Equal(residents.WinTimes(who, from, from.AddDays(7)), Enumerable.Range(0, 168)
                .SelectMany(hour => residents.WinTimes(who, from.AddHours(hour), from.AddHours(hour + 1))));
        Assert.InRange(residents.All.Sum(who => residents.WinTimes(who, from, from.AddDays(7))
            .Count()) / residents.All.Sum(who => who.WinsPerDay * 7), .95, 1.05);
        Assert.Equal(Residents.Count, residents.All.Select(who => server.World.Content.Term(who.NameTerm)).Distinct().Count());
    }

    [Fact]
    public void AWeeklyEventKeepsItsDaysOverAChangeOfSummerTime()
    {
        using var berlin = new TestServer(new(2040, 3, 1, 0, 0, 0, default),
            TimeZoneInfo.CreateCustomTimeZone("z", TimeSpan.FromHours(1), "z", "z", "z",
        [
            TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
                TimeZoneInfo.TransitionTime.CreateFixedDateRule(default, 3, 20),
                TimeZoneInfo.TransitionTime.CreateFixedDateRule(default, 9, 20)),
        ]));
        var all = Enumerable.Range(0, 24 * 42)
            .Select(hour => berlin.World.Calendar.Weekly(berlin.World.Now.AddHours(hour), DayOfWeek.Tuesday, 3))
            .DistinctBy(it => it.Start).ToList();
        Assert.Equal(Enumerable.Range(all[0].Id, 7), all.Select(it => it.Id));
        Assert.All(all, it => Assert.Equal((DayOfWeek.Tuesday, DayOfWeek.Friday, 0), (it.Start.DayOfWeek, it.End.DayOfWeek, it.End.Hour)));
    }

    [Fact]
    public void TokensSurviveARestartButNotADamagedDatabase()
    {
        string token;
        using (var world = World.Open(folder, server.Clock))
            token = Players.IssueToken(world, TokenKind.Access, Players.Add(world, "device"));
        using (var world = World.Open(folder, server.Clock)) Assert.NotNull(Players.ByToken(world, TokenKind.Access, token));
        File.WriteAllText(Path.Combine(folder, "server.db"), new string('x', 5000));
        using var anew = World.Open(folder, server.Clock, mayBeginAnew: true);
        Players.Add(anew, "newcomer");
        Assert.Null(Players.ByToken(anew, TokenKind.Access, token));
        Assert.True(File.Exists(Path.Combine(folder, "server.db.damaged-1")));
    }

    [Fact]
    public void EmptyListInTheConfigurationDisablesOnlyItsOwnFeature()
    {
        string content = Path.Combine(folder, "content"), built = server.World.Content.Folder;
        foreach (string file in ((string[])["data", "texts"])
            .SelectMany(part => Directory.EnumerateFiles(Path.Combine(built, part), "*", SearchOption.AllDirectories)))
            Write(Path.Combine(content, Path.GetRelativePath(built, file)), File.ReadAllText(file));
        string sponsors = Path.Combine(content, "data/Server/SponsoredOffers.json");
        Write(sponsors, Regex.Replace(File.ReadAllText(sponsors), @"""Shops"":\s*\[[^]]*\]", @"""Shops"":[]"));
        var log = new List<string>();
        using var world = World.Open(folder, server.Clock);
        (world.Content, world.Log) = (new(content), log.Add);
        var reply = Pipeline.Answer(world, new("POST", "/info", "", new Dictionary<string, string>(), """{"deviceId":"1"}"""u8.ToArray()));
        Assert.Equal(200, reply.Status);
        Assert.Contains("meta_news", Encoding.UTF8.GetString(reply.Body));
        Assert.All(log, line => Assert.Contains("NativeAd", line));
        Assert.NotEmpty(log);
    }

    /// <summary>Neither Tea Week nor the peacock's offer begins in an English game.</summary>
    [Theory]
    [InlineData(0, "Meta/MiniPass/Title")]
    [InlineData(4, "Meta/Offer/Peacock/Title")]
    public void NewsNameAnEventOnlyInTheLanguageThatHasIt(int day, string title)
    {
        server.Clock.Shift(TimeSpan.FromDays(day));
        var reply = new StartUpSections(new(deviceId: "1"), [], []);
        new NewsFeature().AddToStartUp(server.World, reply);
        string News(string language) => string.Concat(reply.Config["meta_news"]!["newsList"]!.AsArray()
            .Where(item => (string?)item!["language"] == language).Select(item => (string?)item!["description"]));
        Assert.Contains(server.World.Content.Term(title, "fa"), News("fa"));
        Assert.DoesNotContain(server.World.Content.Term(title, "en"), News("en"));
    }

    [Fact]
    public void OneCallerCannotUseAllProcessors()
    {
        int WorkFor(string caller, Func<int> meanwhile) =>
            server.World.Limits.RunWithLimit(new("POST", "/", "", new Dictionary<string, string>(), []) { Address = caller },
                "work", 1, meanwhile);
        Assert.Equal(1, WorkFor("a", () => WorkFor("b", () => 1)));
        Assert.Equal(429, Assert.Throws<Refusal>(() => WorkFor("a", () => WorkFor("a", () => 1))).Status);
        Assert.Equal(1, WorkFor("a", () => 1));
        Assert.Equal(429, Assert.Throws<Refusal>(() => WorkFor("a", () =>
        {
            server.Clock.Shift(TimeSpan.FromHours(1));  // the limit holds however long the first work takes
            return WorkFor("a", () => 1);
        })).Status);
    }

    [Theory]
    [InlineData(null, false, 200)]
    [InlineData("evil.example", false, 421)]
    [InlineData(null, true, 404)]
    public void NetworkListenerAnswersOnlyToItsOwnHostName(string? host, bool pagesOnly, int status)
    {
        using var listener = new NetworkListener(server.World, new("http://127.0.0.1:0"), pagesOnly);
        using var run = new Run();
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(listener.Address, "info")) { Content = new StringContent("""{"deviceId":"1"}""", Encoding.UTF8) };
        request.Headers.Host = host;
        run.Play(async () => Assert.Equal(status, (await run.Get<Web>().Send(request, TimeSpan.FromSeconds(5))).Status));
    }
}
