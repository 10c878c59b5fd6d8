using System.Text.Json.Nodes;
using Wemble.LocalServices;
using Wemble.Online;

namespace Wemble.Tests.Online;

public class AccountTests
{
    static Task<HttpResponse<CollectLiveOpsDataResponseBody>> AskEvent() =>
        MainServer.Get<CollectLiveOpsDataResponseBody>("event/?event_name=none");

    [Fact]
    public void NewGameGetsOneAccountWithoutANetworkAndLogsNoSecrets()
    {
        using var game = new OnlineGame(g => g.World.Faults.Add(new("player/signup") { LateSeconds = 1 }));
        var handler = new WembleJwtRequestHandler("http://own.invalid/v1/api/");
        var both = Task.WhenAll(AskEvent(),
            handler.SendRequestAsync<CollectLiveOpsDataResponseBody>(new("event/?event_name=none", HttpMethod.Get)));
        Assert.All(game.Await(both), response => Assert.Equal(200, response.StatusCode));
        Assert.Equal(1, game.RequestsTo("signup"));
        string[] secrets = [JwtPrefs.SigninInfo.LoadPassword(), JwtPrefs.Credentials.LoadCredentials()!.AccessKey![..60],
            game.Run.Get<Device>().Id];
        Assert.DoesNotContain(game.Run.Log, line => secrets.Any(line.Contains));
    }

    public static TheoryData<Fault, int> Troubles => new()
    {
        { new("event") { NeverAnswers = true }, 408 },
        { new("event") { IsNameUnknown = true }, 404 },
        { new("event") { IsUnreachable = true }, 417 },
        { new("event") { IsCutInHalf = true }, 200 },
    };

    [Theory, MemberData(nameof(Troubles))]
    public void EachNetworkErrorHasAStatusCode(Fault fault, int status)
    {
        using var game = new OnlineGame(g => g.World.Faults.Add(fault));
        var response = game.Await(AskEvent());
        Assert.Equal((status, null), (response.StatusCode, response.ParsedBody));
        if (status != 200) Assert.NotNull(JsonNode.Parse(response.RawBody)!["Message"]);
    }

    [Fact]
    public void ForeignServerGetsNoRequestsWithoutANetwork()
    {
        using var game = new OnlineGame(_ => ServerAddresses.Current.Server = "http://server.example");
        Assert.False(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
        Assert.Equal(503, game.Await(new HttpRequestHandler("http://server.example/").SendRequestAsync<object>(new("x", HttpMethod.Get)))
            .StatusCode);
        Assert.Empty(game.World.ReceivedRequests);
    }

    [Fact]
    public void LateAnswerArrivesInItsExactFrame()
    {
        using var game = new OnlineGame(g => g.World.Faults.Add(new("event") { LateSeconds = 2 }));
        for (int i = 0; i < 20; i++)
        {
            long asked = game.Run.Clock.Frame;
            game.Await(AskEvent());
            Assert.Equal(120, game.Run.Clock.Frame - asked);
        }
    }

    [Theory]
    [InlineData(2, null, 200, 0)]
    [InlineData(2, 500, 500, 0)]
    [InlineData(31 * 24, null, 200, 1)]
    public void ExpiredTokenIsRefreshedOrReplacedOnce(int hours, int? refreshStatus, int status, int signIns)
    {
        using var game = new OnlineGame(g => g.World.Faults.Add(new("player/token") { Status = refreshStatus }));
        game.Run.Clock.Shift(TimeSpan.FromHours(hours));
        Assert.Equal(status, game.Await(AskEvent()).StatusCode);
        Assert.Equal((1, signIns, 1), (game.RequestsTo("refresh"), game.RequestsTo("signin"), game.RequestsTo("signup")));
    }

    [Fact]
    public void SignUpIsTriedThreeTimesAtTheStartAndALateSuccessStillCounts()
    {
        using var game = new OnlineGame(g => g.World.Faults.Add(new("player/signup") { Status = 500, Times = 3 }));
        Assert.False(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
        Assert.Equal(3, game.RequestsTo("signup"));

        game.World.Faults.Add(new("player/signup") { LateSeconds = 12 });
        MainContainer.JwtContainer.WembleServerCommunicationInitialization.Setup();
        Assert.False(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
        game.Run.Play(2.5);
        Assert.True(JwtUtility.IsConnected);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void NewAccountIsMadeOnlyIfTheServerDoesNotKnowTheOldOne(bool isNameUnknown, int signUps)
    {
        using var game = new OnlineGame(g =>
        {
            JwtPrefs.SigninInfo.SaveUsername("stranger");
            JwtPrefs.SigninInfo.SavePassword("secret");
            GoogleSignInPref.IsSignedIn = true;
            NakamaPrefs.SetIconNotif(false);
            g.World.Faults.Add(new("player/signin") { IsNameUnknown = isNameUnknown });
        });
        Assert.Equal((signUps, isNameUnknown), (game.RequestsTo("signup"), GoogleSignInPref.IsSignedIn));
        Assert.NotEqual(isNameUnknown, NakamaPrefs.GetIconNotif());  // the settings must show that the garden is no longer saved
    }

    [Fact]
    public void AnswerWithNullInItsListCannotBeRead()
    {
        using var game = new OnlineGame();
        Assert.Null(new HttpResponse<CollectLiveOpsDataResponseBody>(200, """{"results":[null]}""").ParsedBody);
    }

    [Fact]
    public void StatisticsAreSentOnlyAtTheirLevels()
    {
        using var game = new OnlineGame();
        MainContainer.MetaInventory.LastLevel = 5;
        MainContainer.MetaInventory.LastLevel = 6;
        var sent = Assert.Single(game.World.ReceivedRequests, request => request.Path.Contains("statistics"));
        Assert.Equal(25, JsonNode.Parse(sent.BodyText)!["statistics"]!.AsObject().Count);
    }

    [Fact]
    public void KeysFromTheServerAreStoredAndMissingOnesKeepTheirValue()
    {
        using var game = new OnlineGame();
        MainContainer.ServerApiKeysRepository.Replace(new(new("shop", ""), null));
        MainContainer.ServerApiKeysRepository.Replace(new(null, new("ads", [new(VideoAdType.Tv, "first"), new(VideoAdType.Tv, "later")])));
        var restarted = new ServerApiKeysRepository(game.Run);
        Assert.Equal(("shop", "later"), (restarted.Market.key, restarted.Advertise.GetZoneKey(VideoAdType.Tv)));
    }

    [Theory]
    [InlineData("pay/1?x=2", "http://own.invalid/pay/1?x=2")]
    [InlineData("/pay", "http://own.invalid/pay?lang=fa")]
    [InlineData("https://example.org/a", "https://example.org/a")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("mailto:a@example.org", null)]
    public void OnlyWebPagesAreOpened(string sent, string? opened)
    {
        using var game = new OnlineGame();
        ServerWords.OpenWebPage(sent);
        Assert.Equal(opened, game.Run.Get<Device>().LastOpenedAddress);
    }
}
