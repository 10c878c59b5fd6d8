using Nakama;
using Wemble.Online;

namespace Wemble.Tests.Online;

public sealed class GameServerTests : IDisposable
{
    readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    NakamaClientManager Manager => game.Run.Get<NakamaClientManager>();
    IClient Client => Manager.GetClient();
    ISession Me => game.Await(Manager.ReadySession())!;

    string? Create(int seats = 2, int startsInHours = 0, int days = 1)
    {
        long start = new RunSetup().StartsAt.AddHours(startsInHours).ToUnixTimeSeconds();
        return game.Await(NakamaServerApi.CreateTournamentOnServer(new() { id = "race_", start_time = start, end_time = start
            + days * 86400, duration = days * 86400, max_size = seats }));
    }

    string Refusal(Task call) => Assert.Throws<ApiResponseException>(() => game.Await(call)).Message;

    [Fact]
    public void LinkedAccountCanBeOpenedUntilItsIdentityIsDeleted()
    {
        using var game = new OnlineGame();
        var server = MainContainer.NakamaClientManager;
        game.World.InTransaction(db => db.Run($"insert into identities values ('kian', 'kian', 'Kian', '')"));
        string token = game.Run.Get<UserGoogleAccountInfo>()
            .IdToken = game.World.Tokens.Issue(Wemble.LocalServices.TokenKind.Identity, "kian");
        game.Await(server.LinkEmail(() => { }, () => Assert.Fail("The link was refused.")));
        Assert.Equal(server.GetSession()!.UserId, game.Await(server.GetClient().AuthenticateGoogleAsync(token, create: false)).UserId);
        game.World.InTransaction(db => db.Run($"delete from identities"));
        Assert.Equal(401, Assert.Throws<Nakama.ApiResponseException>(() => game.Await(server.GetClient()
            .AuthenticateGoogleAsync(token, create: false))).StatusCode);
    }

    [Fact]
    public void SessionIsKeptRefreshedOrReplaced()
    {
        string user = Me.UserId;
        Assert.Equal(user, game.Await(new NakamaClientManager(game.Run).ReadySession())!.UserId);
        Assert.Equal(1, game.RequestsTo("authenticate"));

        game.Run.Clock.Shift(TimeSpan.FromHours(3));
        Assert.Equal("Auth token invalid", Refusal(NakamaApi.Auth.GetAccount(Client, Manager.GetSession()!)));
        Assert.Equal(user, game.Await(NakamaApi.Auth.GetAccount(Client, Me)).User.Id);
        Assert.Equal((1, 1), (game.RequestsTo("authenticate"), game.RequestsTo("session/refresh")));

        AccountPrefs.Set("nakama_session_id", "damaged");
        Assert.Equal(user, game.Await(new NakamaClientManager(game.Run).ReadySession())!.UserId);
    }

    [Fact]
    public void LeagueIsPrivateAndAFailedReadIsNotAnEmptyOne()
    {
        Assert.Null(game.Await(NakamaApi.Storage.ReadLeagueData(Client, Me)));
        game.Await(NakamaApi.Storage.UpdateLeagueData(Client, Me, 2, 3));
        IApiReadStorageObjectId[] ids = [new StorageObjectId { Collection = "league", Key = "league_info", UserId = Me.UserId }];
        Assert.Equal("""{"current_league":2,"next_league":3}""", game.Await(Client.ReadStorageObjectsAsync(Me, ids)).Objects.Single().Value);
        Assert.Empty(game.Await(Client.ReadStorageObjectsAsync(game.Await(Manager.CreateCustomSession("stranger")), ids)).Objects);
        game.World.Faults.Add(new("/v2/storage") { IsCutInHalf = true });
        Assert.ThrowsAny<Exception>(() => game.Await(NakamaApi.Storage.ReadLeagueData(Client, Me)));
    }

    [Fact]
    public void ScoresAddUpAndAFullGroupOpensTheNext()
    {
        string id = Create()!;
        game.Await(NakamaApi.Tournament.TournamentJoin(Client, Me, id));
        game.World.Faults.Add(new("/v2/tournament") { LateSeconds = 1 });
        long before = game.Run.Clock.Frame;
        Assert.Equal(["7", "7", "12"], ((int[])[7, 0, 5])
            .Select(score =>
            game.Await(NakamaApi.Tournament.TournamentIncreaseScore(Client, Me, id, score, "\uE000Mi\u202Ena\n", null))!.Score).ToList());
        Assert.Equal(180, game.Run.Clock.Frame - before);
        Assert.Equal("""{"un":"Mina","av":null}""", game.Await(NakamaApi.Tournament.TournamentListRecords(Client, Me, id, null, 100)).OwnerRecords.Single().Metadata);
        Assert.Equal("12", game.Await(NakamaApi.Tournament.TournamentListAroundOwner(Client, Me, id)).Records.Single().Score);

        Assert.Equal(id, Create());
        game.Await(NakamaApi.Tournament.TournamentJoin(Client, game.Await(Manager.CreateCustomSession("second")), id));
        Assert.NotEqual(id, Create());
        Assert.Equal([2, 0], game.Await(NakamaApi.Tournament.TournamentList(Client, Me, 1, 1, 10, null)).Tournaments.Select(it => it.Size));
    }

    [Fact]
    public void RefusalsHaveTheExpectedTexts()
    {
        Assert.Equal("Tournament not found.", Refusal(NakamaApi.Tournament.TournamentJoin(Client, Me, "none")));
        string id = Create(startsInHours: 1)!;
        Assert.Equal("Tournament is not active and cannot accept new joins.", Refusal(NakamaApi.Tournament.TournamentJoin(Client, Me, id)));
        Assert.All([Create(seats: 1), Create(seats: 101), Create(days: 61)], Assert.Null);
        game.World.Faults.Add(new("/v2/rpc") { NeverAnswers = true });
        Assert.Null(Create());
        game.Run.Clock.Shift(TimeSpan.FromDays(2));
        Assert.Equal("Tournament has ended.", Refusal(NakamaApi.Tournament.TournamentListRecords(Client, Me, id, null, 100)));
    }
}
