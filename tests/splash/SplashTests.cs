using Wemble.Meta;
using Wemble.Shop;
using Wemble.Splash;
using Wemble.Stage;

namespace Wemble.Tests.Splash;

public class SplashTests
{
    [Fact]
    public void MapWaitsBehindTheSplashUntilThePlayerStarts()
    {
        using var game = new StartedGame(_ =>
        {
            StartedGame.Inventory.LastLevel = 3;
            Wemble.Meta.StoryRehearsal.SkipTheOpening();
        });
        game.UntilThePlayerMayEnter();
        Assert.True(game.Run.Scenes.IsOpen("Meta"));
        Assert.False(StartGate.CanLoadGame);
        Assert.False(game.Run.Get<Music>().Of("map").IsPlaying);
        game.Hand.Key(EditKey.Back);
        game.Run.Play(.5);
        Assert.False(MainContainer.PopupManager.IsAnyDialogActive());
        game.Run.TellQuitting();
        Assert.False(Stored.Has("LastLogOutTime"));  // leaving on this screen doesn't cost the welcome gift

        game.Hand.Tap("play");
        game.Until("the splash has left", () => !game.Run.Scenes.IsOpen("Splash"), atMost: 3);
        Assert.True(game.Run.Get<Music>().Of("map").IsPlaying);
        game.Run.Play(1);
        game.Hand.Tap("icon-settings");
        game.Run.Step();
        Assert.IsType<SettingPopup2>(MainContainer.PopupManager.Top);
    }

    [Fact]
    public void DevelopersCanPlayATaskFromTheSplash()
    {
        using var game = new StartedGame(_ => StartedGame.Inventory.LastLevel = 3);
        game.UntilThePlayerMayEnter();
        new Wemble.DevTools.TaskOptions(game.Run) { Day = 2, TaskIndex = 2 }.PlayChosenTask();
        game.Until("the task plays", () => MetaContainer.ScenarioPlayer is { IsBusy: true });
    }

    [Fact]
    public void NewPlayersSeeTheIntroBeforeTheMapIsLoaded()
    {
        using var game = new StartedGame();
        game.UntilThePlayerMayEnter();
        Assert.False(game.Run.Scenes.IsOpen("Meta"));
        game.Hand.Tap("play");
        game.Until("the opening has begun", () => game.Run.Scenes.IsOpen("Cinematic") && !game.Run.Scenes.IsOpen("Splash"), atMost: 3);
        game.Hand.Tap("skip");
        game.Until("the map is open", () => game.Run.Scenes.IsOpen("Meta"));
    }

    /// <summary>
    /// The worldwide version asks the player first. Until then, nothing may be sent, even if there is an open order and the player switches
    /// between windows.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NothingIsSentBeforeThePlayerAgrees(bool agrees)
    {
        using var game = new StartedGame(g =>
        {
            g.Run.WithServer();
            BuildInfo.GetDefault().marketType = MarketType.Google;
            g.Run.Watch(g.Run.Get<OrderJournal>().Add(new(new("coins_1", 9000), PaymentMethods.ZarinPal, "AAAAAAAAAA", "")), "an order");
        });
        game.Run.Play(20);
        foreach (bool isBack in (bool[])[false, true]) game.Run.TellFocused(isBack);
        game.Run.Get<Device>().ReceiveLink("hostdl://wemble?");
        game.Run.Play(20);
        Assert.Equal((0, null), (game.Run.World().ReceivedRequests.Count, game.Server.LastRequest));
        game.Hand.Tap(agrees ? "accept" : "reject");
        game.Run.TellFocused(true);
        game.Run.Play(20);
        Assert.Equal((agrees, agrees, agrees, !agrees), (game.RequestsTo("zarinpal/consume") > 0, game.RequestsTo("player/signup") > 0,
            game.Server.LastRequest != null, game.Run.Get<GameExit>().IsRequested));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void StoredForcedUpdateIsRequiredAlsoWithoutAServerUntilItIsInstalled(int version, bool isAsked)
    {
        using var game = new StartedGame(g =>
        {
            g.Server.Reply = null;
            StartUpReply.TakeOver("""{"msg":"ok","data":{"config":{"update_info":{"current_version_code":2,"min_version_code":2,"is_force":true,"text":"new!"}}}}""");
            BuildInfo.GetDefault().versionCode = version;
        });
        game.Run.Play(10);
        game.Hand.Key(EditKey.Back);
        game.Run.Play(5);
        Assert.Equal((isAsked, !isAsked), (game.Hand.Sees("new!"), game.Hand.Sees("بازی")));
    }

    [Theory]
    [InlineData(1, true, false)]
    [InlineData(2, false, false)]
    [InlineData(2, true, true)]
    public void LateAnswerCanCancelAForcedUpdate(int current, bool isForced, bool isBarred)
    {
        using var game = new StartedGame(g =>
        {
            g.Server.Reply = null;
            BuildInfo.GetDefault().versionCode = 1;
            StartUpReply.TakeOver(UpdateReply(2, isForced: true));
        });
        game.Until("the update bars the way", () => game.Hand.Sees("new!"), atMost: 20);
        game.Server.AnswerLate(UpdateReply(current, isForced));
        game.Run.Play(1);
        game.Hand.Key(EditKey.Back);
        game.Run.Play(5);
        Assert.Equal((isBarred, !isBarred), (game.Hand.Sees("new!"), game.Hand.Sees("بازی")));
    }

    static string UpdateReply(int current, bool isForced) => StoredJson.Write(new
    {
        msg = "ok", data =
            new { config = new { update_info = new { current_version_code = current, min_version_code = 2, is_force = isForced,
            text = "new!" } } },
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PostponedUpdateCanStillBeForced(bool isOnTheWayIn)
    {
        using var game = new StartedGame(g =>
        {
            g.Server.Reply = null;
            BuildInfo.GetDefault().versionCode = 1;
            StartUpReply.TakeOver(UpdateReply(2, isForced: false));
        });
        game.Until("the update is offered", () => game.Hand.Sees("new!"), atMost: 20);
        game.Run.Play(1);
        game.Hand.Key(EditKey.Back);
        game.UntilThePlayerMayEnter();
        if (isOnTheWayIn) game.Hand.Tap("play");
        game.Server.AnswerLate(UpdateReply(2, isForced: true));
        game.Run.Play(5);
        Assert.Equal((true, false), (game.Hand.Sees("new!"), StartGate.CanLoadGame));
    }

    [Fact]
    public void StartWaitsEightSecondsForASilentServer()
    {
        using var game = new StartedGame(g => g.Server.Reply = null);
        game.Until("the server was asked", () => game.Server.LastRequest != null);
        double asked = game.Run.Clock.Real;
        game.Run.Play(7.8);
        Assert.True(game.Hand.Sees("۶۹٪"));
        game.Until("the bar goes on", () => !game.Hand.Sees("۶۹٪"), atMost: 20);
        Assert.Equal(8, game.Run.Clock.Real - asked, tolerance: .1);
        game.UntilThePlayerMayEnter();

        game.Hand.Tap("play");
        game.Until("the splash has left", () => !game.Run.Scenes.IsOpen("Splash"), atMost: 3);
        game.Server.AnswerLate("""{"msg":"OK","data":{"cohort":"late","config":{"update_info":{"current_version_code":9,"text":"new!"}}}}""");
        game.Until("the late answer is kept", () => ABTestRepository.GetCohort() == "late");
        game.Run.Play(.5);
        Assert.Equal((true, false), (ForceUpdatePref.ShouldShowUpdatePopup, game.Hand.Sees("new!")));
    }

    [Theory]
    [InlineData(true, "")]
    [InlineData(false, "no JSON")]
    [InlineData(false, """{"msg":"busy","data":{"cohort":"B"}}""")]
    public void FailingServerDelaysNobodyAndChangesNothing(bool isDown, string reply)
    {
        using var game = new StartedGame(g => (g.Server.IsDown, g.Server.Reply) = (isDown, reply));
        game.Until("the play button is seen", () => game.Hand.Sees("بازی"), atMost: 3);
        Assert.Null(ABTestRepository.GetCohort());
        Assert.Contains(game.Run.Get<EventJournal>().Events, e => e.Detail.StartsWith("Ostrel", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(1, 2, 1, true, false)]
    [InlineData(1, 2, 2, true, true)]
    [InlineData(2, 2, 2, false, false)]
    public void NewerVersionIsOfferedOrForced(int version, int current, int least, bool isOffered, bool isForced)
    {
        using var game = new StartedGame(g =>
        {
            BuildInfo.GetDefault().versionCode = version;
            var update = new { current_version_code = current, min_version_code = least, is_force = true, text = "new!" };
            g.Server.Reply = StoredJson.Write(new { msg = "ok", data = new { config = new { update_info = update } } });
        });
        game.Run.Play(3);
        Assert.Equal((isOffered, isForced), (ForceUpdatePref.ShouldShowUpdatePopup, ForceUpdatePref.IsUpdateForce));
        Assert.Equal(isOffered, game.Hand.Sees("new!"));
        Assert.Equal(!isOffered, game.Hand.Sees("بازی"));
        game.Hand.Key(EditKey.Back);
        game.Run.Play(3);
        Assert.Equal(!isForced, game.Hand.Sees("بازی"));
    }

    [Theory]
    [InlineData("accept", false)]
    [InlineData("reject", true)]
    public void WorldwideVersionReportsNothingBeforeThePlayerAgrees(string answer, bool leaves)
    {
        using var game = new StartedGame(_ => Assert.True(BuildInfo.Choose("BuildInfoGoogle")));
        game.Run.Play(3);
        Assert.Empty(game.Run.Get<EventJournal>().Events);
        Assert.Null(game.Server.LastRequest);
        Assert.Equal(1, game.Run.Get<Prefs>().Int("scenario_config_meta_v2_nromal_user"));  // the map does not wait for the answer
        game.Hand.Tap(answer);
        game.Run.Play(3);
        Assert.Equal(leaves, game.Run.Get<GameExit>().IsRequested);
        Assert.Equal(!leaves, game.Run.Get<EventJournal>().Events.Any());
        Assert.Equal(!leaves, game.Hand.Sees("بازی"));
        Assert.False(GameConfigRepository.IsShopActive);
    }

    [Theory]
    [InlineData(4, null)]
    [InlineData(5, "DEF")]
    public void PlayersWithoutACohortGetOneFromTheFifthLevelOn(int level, string? cohort)
    {
        using var game = new StartedGame(_ => StartedGame.Inventory.LastLevel = level);
        game.Until("the server was asked", () => game.Server.LastRequest != null);
        Assert.Contains($"\"cohort\":\"{cohort}\"", game.Server.LastRequest);
        Assert.Equal(cohort, ABTestRepository.GetCohort());
    }

    [Fact]
    public void DeveloperCanChooseTheIdThatIsSentToTheServer()
    {
        using var game =
            new StartedGame(_ => (ABTestShopCohortManager.HasUserInCohort, ABTestShopCohortManager.UserCohortId) = (true, "me"));
        game.Until("the server was asked", () => game.Server.LastRequest != null);
        Assert.Equal("""{"packageName":"com.tavrin.plindo","clientVersion":"1","env":"prod","deviceId":"me","globalUniqueId":"me","market":"CafeBazaar","cohort":""}""",
            game.Server.LastRequest);
    }

    [Fact]
    public void KeysFromTheServerAreKeptButNeverLogged()
    {
        using var game = new StartedGame(g => g.Server.Reply = """{"msg":"ok","data":{"config":{"api_keys":{"market":{"key":"s3cret"}}}}}""");
        game.Run.Play(1);
        Assert.Equal("s3cret", MainContainer.ServerApiKeysRepository.Market.key);
        Assert.DoesNotContain(game.Run.Log, line => line.Contains("s3cret", StringComparison.Ordinal));
        Assert.Contains(game.Run.Log, line => line.StartsWith("Ostrel response", StringComparison.Ordinal));
    }
}
