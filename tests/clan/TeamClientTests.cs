using Wemble.Clan;
using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Tests.Online;
using Wemble.Ui;

namespace Wemble.Tests.Clan;

public sealed class TeamClientTests : IDisposable
{
    readonly OnlineGame game = new(_ =>
    {
        TranslationUtil.SetEnglish();
        MainContainer.MetaInventory.LastLevel = 40;
    });

    static ClanController Client => ClanController.Current;

    public void Dispose() => game.Dispose();

    void AssertSucceed(params Func<Task<ClanFailureResponse?>>[] calls) => Assert.All(calls, call => Assert.Null(game.Await(call())));

    [Fact]
    public void ServerUnderstandsEachRequestOfTheClient()
    {
        var (models, draft) = (Client.Models, new TeamDraft("3,7", "Birds", "", 33, IsPrivate: true));
        AssertSucceed(() => Client.Users.UpdateLevel(40), () => Client.Users.EditMe("3", "Sara"), Client.Users.RefreshMe,
            () => Client.Users.RefreshTargetUser("r1"),
            Client.Teams.RefreshMyTeam, Client.Teams.RefreshTeamSuggestions, () =>
            Client.Teams.RefreshSearchTeamResult("a&b #"), () => Client.Teams.RefreshTargetTeam("1"),
            () => Client.Teams.RefreshTeamMembers(models.TargetTeam!), () =>
            Client.Teams.CreateTeam(draft), () => Client.Teams.EditTeam(draft),
            () => Client.Leaderboards.RefreshPlayerLeaderboard(), () => Client.Leaderboards.RefreshPlayerLeaderboard(isRegional: true),
            () => Client.Leaderboards.RefreshTeamLeaderboard(), () => Client.Leaderboards.RefreshTeamLeaderboard(isRegional: true));
        game.Run.Clock.Shift(TimeSpan.FromDays(2));
        AssertSucceed(Client.JoinRequests.RefreshJoinRequests, () => Client.JoinRequests.Accept(models.JoinRequestsToMyTeam![0].ID),
            () => Client.JoinRequests.Reject(models.JoinRequestsToMyTeam![1].ID), () =>
            Client.Teams.KickUserFromTeam(models.JoinRequestsToMyTeam![0].ID),
            Client.Teams.LeaveTeam, () => Client.Teams.RequestToJoin("1", () => { }));
        game.Run.Clock.Shift(TimeSpan.FromHours(1));
        AssertSucceed(Client.Donations.AskForDonation, () => Client.Chat.SendMessage("Hello"));
        int hours = 0;
        do
        {
            game.Run.Clock.Shift(TimeSpan.FromHours(1));
            AssertSucceed(Client.Chat.RefreshMessages);
        }
        while (Other(MessageKind.LifeRequest) == null && ++hours < 48);
        AssertSucceed(() => Client.Chat.ReportMessage(Other(MessageKind.Conversation)!.ID),
            () => Client.Donations.Donate(Other(MessageKind.LifeRequest)!.Sender.ID),
            Client.Donations.RefreshDonations, () => Client.Donations.ConsumeDonations(models.Donations![0].ID, 1));

        var requests = game.World.ReceivedRequests.FindAll(request => request.BearerToken != null);
        Assert.All(requests, request => Assert.Equal("fa", request.Header("Accept-Language")));
        Assert.Contains("\"name\":null", requests.Single(request => request.Path.EndsWith("team/update/")).BodyText);
        Assert.Null(requests.Single(request => request.Path.EndsWith("leave/")).Header("Content-Type"));
        Assert.Contains(requests, request => request.Query("search") == "a&b #");
        Assert.Equal(("1", 12), (models.PlayerLeaderboard.TopRegional![0].Rank, models.TargetTeam!.Members!.Count));

        Message? Other(MessageKind kind) =>
            models.Chat!.FirstOrDefault(message => message.Kind == kind && message.Sender.ID != models.Me.ID);
    }

    [Fact]
    public void IncompleteAnswerIsAnErrorAndNotAnEmptyList()
    {
        AssertSucceed(() => Client.Users.UpdateLevel(40), () => Client.Teams.RequestToJoin("1", () => { }));
        game.World.Faults.Add(new("team/info") { IsCutInHalf = true });
        game.World.Faults.Add(new("player/heart/inbox") { IsCutInHalf = true });
        Assert.NotNull(game.Await(Client.Teams.RefreshMyTeam()));
        Assert.NotNull(game.Await(Client.Donations.RefreshDonations()));
        Assert.NotNull(Client.Models.MyTeam);
    }

    sealed class FixedAnswer(string body) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(new HttpResponseMessage { Content = new StringContent(body) });
    }

    [Fact]
    public void DonationThatTheServerListsTwiceCountsOnce()
    {
        const string Bucket = """{"bucket_id":"a","donors":[{"id":"2"}]}""";
        AssertSucceed(Client.Users.RefreshMe);
        game.Run.Get<Web>().SetBuiltInServer(new FixedAnswer($$"""{"inbox_donated_hearts":{"buckets":[{{Bucket}},{{Bucket}}] } }"""));
        AssertSucceed(Client.Donations.RefreshDonations);
        Assert.Single(Client.Models.Donations!);
    }

    [Theory]
    [InlineData("""{"code":299}""", false)]
    [InlineData("", false)]
    [InlineData("""{"code":201}""", true)]
    public void RequestToJoinSucceedsOnlyWithAKnownCode(string body, bool isSuccess)
    {
        AssertSucceed(Client.Users.RefreshMe);
        game.Run.Get<Web>().SetBuiltInServer(new FixedAnswer(body));
        Assert.Equal(isSuccess, game.Await(Client.Teams.RequestToJoin("1", () => Assert.Fail("The player isn't in the team."))) == null);
    }

    [Theory]
    [InlineData(403, """{"detail":"Not you."}""", "Not you.")]
    [InlineData(403, """{"detail":"نه","term":"Clan/Refusal/LeaderOnly"}""", "Only the leader")]
    [InlineData(403, "<html></html>", "No answer.")]
    [InlineData(500, """{"detail":"Not you."}""", "No answer.")]
    [InlineData(400, "", "That didn't work.")]
    public void EachFailureHasAMessageForThePlayer(int status, string body, string words) =>
        Assert.StartsWith(words, ClanErrorUtilities.ExtractErrorMessage(new(new HttpResponse(status, body))));

    [Theory]
    [InlineData("3,7", 3, 7)]
    [InlineData("3,7,9", 3, 7)]
    [InlineData("3", 0, 0)]
    [InlineData("-1,2", 0, 0)]
    [InlineData("3,20", 0, 0)]
    [InlineData("x,y", 0, 0)]
    public void BadgeWithAnInvalidPartIsReadAsTheDefault(string text, int colour, int logo) =>
        Assert.Equal(new(colour, logo), TeamBadge.Read(text));

    [Theory]
    [InlineData("", 1)]
    [InlineData("2", 1)]
    [InlineData("0", 6)]
    [InlineData("junk", 6)]
    public void UnknownAvatarsHaveAPictureToo(string avatar, int index) =>
        Assert.Equal(TournamentAvaterConfig.Current.avatars[index].Picture, ClanAvatarsUtilities.PictureOf(avatar));

    [Theory]
    [InlineData(36 * 3600, "2 d")]
    [InlineData(25 * 3600, "1 d")]
    [InlineData(24 * 3600, "24:00:00")]
    [InlineData(59, "00:00:59")]
    public void LongWaitsAreShownInDaysAndShortOnesAsAClock(int seconds, string words) =>
        Assert.Equal(words, TimeUtilities.FormatTimeLeft(TimeSpan.FromSeconds(seconds)));

    [Theory]
    [InlineData("LifeRequest", MessageKind.LifeRequest)]
    [InlineData("liferequest", null)]
    [InlineData("2", null)]
    public void OnlyKnownKindsOfMessagesAreRead(string type, MessageKind? kind) =>
        Assert.Equal(kind, StoredJson.Read<Message>($$"""{"type":"{{type}}"}""")!.Kind);
}
